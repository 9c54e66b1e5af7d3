package vexo.container.mobile.prod;

import com.getcapacitor.BridgeActivity;

public class MainActivity extends BridgeActivity {}
