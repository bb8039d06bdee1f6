using System;
using System.Collections;
using System.Collections.Generic;
using System.Text;

namespace Roded.Extensions;

/// <summary>Turns the loose lists of configurations and saves into typed ones and into text.</summary>
public static class ArrayListExtensions
{
    /// <summary>An element of another type is an error.</summary>
    public static List<T> ToList<T>(this ArrayList self)
    {
        ArgumentNullException.ThrowIfNull(self);
        var list = new List<T>(self.Count);
        foreach (var item in self)
        {
            list.Add((T)item);
        }
        return list;
    }

    public static string ToCommaSeparatedString(this ArrayList self) => ToCsv(self);

    public static string ToCsv(this ArrayList self)
    {
        ArgumentNullException.ThrowIfNull(self);
        var text = new StringBuilder();
        for (var i = 0; i < self.Count; i++)
        {
            text.Append(i > 0 ? "," : "").Append(self[i]);
        }
        return text.ToString();
    }
}
