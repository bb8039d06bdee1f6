using System;

namespace Engine.Objects;

/// <summary>
/// Marks a look-up whose result is alive or null at the moment it returns, so that <c>?.</c> and <c>??</c>
/// may follow it at once.
/// </summary>
[AttributeUsage(AttributeTargets.Method | AttributeTargets.Property)]
public sealed class AliveOrNullAttribute : Attribute;
