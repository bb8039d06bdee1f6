using System;
using Engine;

namespace Roded.Attributes;

/// <summary>Names the built-in resource that holds the one asset of the class.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class ResourcePathAttribute : Attribute
{
    public ResourcePathAttribute(string path)
    {
        if (string.IsNullOrEmpty(path))
        {
            EngineLog.Error("Invalid path (empty/null).");
            return;
        }
        Path = path[0] == '/' ? path[1..] : path;
    }

    public string Path { get; }
}
