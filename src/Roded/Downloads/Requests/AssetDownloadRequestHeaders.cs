using System;
using System.Collections.Generic;
using System.Linq;

namespace Roded.Downloads.Requests;

/// <summary>The headers of all requests to the file server, above all its signed cookies.</summary>
public sealed class AssetDownloadRequestHeaders
{
    private const string Cookie = "Cookie";

    private readonly Dictionary<string, List<string>> _values = [];

    public AssetDownloadRequestHeaders() => AddCloudFrontCookie();

    /// <summary>As they are sent: several values of one name in one text.</summary>
    public IReadOnlyDictionary<string, string> Headers => _values.ToDictionary(static header => header.Key, static header => string.Join(header.Key == Cookie ? ';' : ',', header.Value));

    /// <summary>A header that is there already isn't added again.</summary>
    public void Add(string name, string value)
    {
        if (!_values.TryGetValue(name, out var values))
        {
            _values[name] = values = [];
        }
        if (!values.Contains(value))
        {
            values.Add(value);
        }
    }

    public void Remove(string name) => _values.Remove(name);

    public void Remove(string name, string value)
    {
        if (_values.TryGetValue(name, out var values) && values.Remove(value) && values.Count == 0)
        {
            Remove(name);
        }
    }

    public void Clear() => _values.Clear();

    private void AddCloudFrontCookie() => Array.ForEach(AssetDownloaderConfiguration.SignedCookiePairs, pair => Add(Cookie, pair));
}
