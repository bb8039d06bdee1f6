using System;

namespace Play;

/// <summary>The game did not do what a test asked of it.</summary>
public sealed class PlayException(string message) : Exception(message);
