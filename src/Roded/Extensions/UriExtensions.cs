using System;
using System.Linq;

namespace Roded.Extensions;

/// <summary>Walks from one web address to another.</summary>
public static class UriExtensions
{
    /// <summary>Resolves each address against the one reached so far.</summary>
    public static Uri Combine(this Uri self, params Uri[] relativeUris)
    {
        ArgumentNullException.ThrowIfNull(self);
        var address = new Uri(self.ToString());
        foreach (var relative in relativeUris ?? [])
        {
            if (relative is not null)
            {
                address = new Uri(address, relative);
            }
        }
        return address;
    }

    public static Uri Combine(this Uri self, params string[] relativePaths)
        => self.Combine(relativePaths?.Where(path => path is not null).Select(path => new Uri(path, UriKind.Relative)).ToArray());
}
