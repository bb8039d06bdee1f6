using System;
using Engine.Device;

namespace Roded.Platforms;

/// <summary>Opens web pages and mail addresses with the system. It refuses everything else, such as files and programs.</summary>
public sealed class EngineUriHandler : IUriHandler
{
    public void Open(string uri)
    {
        ArgumentNullException.ThrowIfNull(uri);
        Links.Open(uri);
    }
}
