/*
 * Decides by domain which addresses may be opened. The two lists are filled from a JSON file once
 * the asset is enabled, and Allows compares an address's host with them. Only absolute http and
 * https addresses can pass; with both lists empty, all of those do.
 */
using System;
using System.Collections;
using System.Linq;
using Roded.Configurations.Filtering;
using Roded.Debugging;
using Roded.Extensions;
using Roded.Json;

namespace Roded.WebViews;

/// <summary>Which pages outside the game may be opened, by their domains.</summary>
public sealed class NativeWebViewConfiguration : FilterableConfiguration
{
    private string[] _blackList = [];
    private string[] _whiteList = [];

    public override string Key => "NativeWebView";

    public string Whitelist => string.Join(',', _whiteList);

    public string Blacklist => string.Join(',', _blackList);

    public bool HasWhitelist => _whiteList.Length > 0;

    public bool HasBlacklist => _blackList.Length > 0;

    /// <summary>A domain in a list includes those below it. If there is a whitelist, only that counts.</summary>
    public bool Allows(string address)
        => Uri.TryCreate(address, UriKind.Absolute, out var uri) && uri.Scheme is "http" or "https"
            && (HasWhitelist ? Array.Exists(_whiteList, domain => IsIn(uri.IdnHost, domain)) : !Array.Exists(_blackList, domain => IsIn(uri.IdnHost, domain)));

    protected override void OnAssetEnabled()
    {
        base.OnAssetEnabled();
        Load();
    }

    protected override void LoadFromJsonFile(JsonFile file)
    {
        if (Alive(file) && file.Values is { } root)
        {
            Read(root, nameof(Whitelist), ref _whiteList);
            Read(root, nameof(Blacklist), ref _blackList);
        }
    }

    /// <summary>
    /// A key that is absent leaves its list as it was, while one that is present replaces the whole
    /// list.
    /// </summary>
    private static void Read(Hashtable root, string key, ref string[] domains)
    {
        if (root.ContainsKey(key))
        {
            domains = [.. root.GetValue<ArrayList>(key, []).Cast<object>().Select(static domain => domain?.ToString())];
            Devorni.Log(nameof(NativeWebViewConfiguration), $"Loading NativeWebView {key} from Config.");
        }
    }

    private static bool IsIn(string host, string domain)
        => !string.IsNullOrEmpty(domain) && host.EndsWith(domain, StringComparison.OrdinalIgnoreCase) && (host.Length == domain.Length || host[^(domain.Length + 1)] == '.');
}
