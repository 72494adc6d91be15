namespace Tumbletray.Engine;

/// <summary>The keys that the game knows. Letters are for shortcuts, such as Ctrl+C; typed text comes separately.</summary>
public enum Key { Left, Right, Home, End, Backspace, Delete, Enter, Escape, A, C, V, X }
