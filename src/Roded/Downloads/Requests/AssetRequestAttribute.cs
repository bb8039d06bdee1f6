using System;

namespace Roded.Downloads.Requests;

/// <summary>Which files a kind of request is for, by their endings.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class AssetRequestAttribute(params string[] supportedExtensions) : Attribute
{
    public string[] SupportedExtensions { get; } = supportedExtensions;
}
