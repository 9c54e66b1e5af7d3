package vexo.container.mobile;

import com.getcapacitor.BridgeActivity;

public class MainActivity extends BridgeActivity {}
