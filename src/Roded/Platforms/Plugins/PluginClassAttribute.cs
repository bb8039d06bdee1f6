using System;

namespace Roded.Platforms.Plugins;

/// <summary>Marks the class that stands in for a phone's plug-in class on desktops. Its members have the plug-in's names.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class PluginClassAttribute(string name) : Attribute
{
    public string Name { get; } = name;
}
