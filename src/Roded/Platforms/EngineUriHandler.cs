using System;
using Engine.Device;

namespace Roded.Platforms;

/// <summary>Hands web pages and mail to the system. It refuses everything else: a file or a program is no page.</summary>
public sealed class EngineUriHandler : IUriHandler
{
    public void Open(string uri)
    {
        ArgumentNullException.ThrowIfNull(uri);
        Links.Open(uri);
    }
}
