using System;
using System.IO;

namespace Roded.Platforms;

public sealed class GenericStreamingAssets : IStreamingAssets
{
    public bool FileExists(string uri)
    {
        ArgumentNullException.ThrowIfNull(uri);
        return File.Exists(uri);
    }
}
