using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Reflection;

namespace Roded.Downloads.Requests;

/// <summary>Knows which kind of request a file wants. Whatever has no kind of its own is just fetched.</summary>
public static class RequestFactory
{
    private static readonly Dictionary<string, Type> s_kinds = typeof(RequestFactory).Assembly.GetTypes()
        .Where(static type => !type.IsAbstract && type.IsSubclassOf(typeof(AssetDownloadRequest)))
        .SelectMany(static type => (type.GetCustomAttribute<AssetRequestAttribute>()?.SupportedExtensions ?? []).Select(ending => (Ending: ending, Type: type)))
        .ToDictionary(static kind => kind.Ending, static kind => kind.Type);

    public static AssetDownloadRequest CreateRequest(string relativePath)
        => s_kinds.TryGetValue(Path.GetExtension(relativePath), out var kind) ? (AssetDownloadRequest)Activator.CreateInstance(kind, relativePath) : new AssetDownloadRequest(relativePath);
}
