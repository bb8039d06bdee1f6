using System;
using System.Collections.Specialized;
using System.Globalization;
using System.Text;
using Engine.Device;

namespace Roded.Platforms;

/// <summary>A store whose pages are on the web. The host is a setting.</summary>
public abstract class DistributionService(string host) : IDistributionService
{
    protected abstract string Path { get; }

    /// <summary>The name of an app's identifier in the store's addresses.</summary>
    protected abstract string IdentifierKey { get; }

    public void OpenProductPage(string appIdentifier, NameValueCollection parameters)
    {
        ArgumentNullException.ThrowIfNull(appIdentifier);
        parameters = parameters is null ? [] : new NameValueCollection(parameters);
        parameters[IdentifierKey] = appIdentifier;
        Links.Open($"https://{host}/{Path}?{ToQueryString(parameters)}");
    }

    public static string ToQueryString(NameValueCollection parameters)
    {
        ArgumentNullException.ThrowIfNull(parameters);
        var query = new StringBuilder();
        foreach (var key in parameters.AllKeys)
        {
            foreach (var value in parameters.GetValues(key) ?? [])
            {
                if (query.Length > 0)
                {
                    query.Append('&');
                }
                query.Append(CultureInfo.InvariantCulture, $"{Uri.EscapeDataString(key ?? "")}={Uri.EscapeDataString(value)}");
            }
        }
        return query.ToString();
    }
}
