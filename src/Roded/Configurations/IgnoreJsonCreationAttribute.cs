using System;

namespace Roded.Configurations;

/// <summary>Marks what tools should not write into a configuration's document.</summary>
[AttributeUsage(AttributeTargets.All)]
public sealed class IgnoreJsonCreationAttribute : Attribute;
