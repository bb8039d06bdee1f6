using System;

namespace Roded.Platforms.Plugins;

/// <summary>Marks what does on a desktop what the plug-in class of that name does on a phone. Its members carry the plug-in's names.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class PluginClassAttribute(string name) : Attribute
{
    public string Name { get; } = name;
}
