/*
 * Pairs the commands that move a container with the actions that report their success, for
 * warehouse, works and customer.
 */
import * as binding from '../state/binding-actions';

/** The commands that a scanned container can lead to. */
export const containerCommands = [
  binding.PostContainerImLagerEinladenAction,
  binding.PostContainerImWerkEinladenAction,
  binding.PostContainerImLagerAusladenAction,
  binding.PostContainerImWerkAusladenAction,
  binding.PostContainerBeimKundenAusladenAction,
  binding.PostContainerBeimKundenEinladenAction,
] as const;

/**
 * Keeps the order of the list above, so a command and its success share the same index.
 */
export const containerCommandsAccepted = [
  binding.PostContainerImLagerEinladenErfolgreichAction,
  binding.PostContainerImWerkEinladenErfolgreichAction,
  binding.PostContainerImLagerAusladenErfolgreichAction,
  binding.PostContainerImWerkAusladenErfolgreichAction,
  binding.PostContainerBeimKundenAusladenErfolgreichAction,
  binding.PostContainerBeimKundenEinladenErfolgreichAction,
] as const;
