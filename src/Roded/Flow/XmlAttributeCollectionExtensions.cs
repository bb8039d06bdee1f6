using System;
using System.Collections.Generic;
using System.Globalization;
using System.Xml;

namespace Roded.Flow;

/// <summary>Reads switches and numbers from the description of the screens.</summary>
public static class XmlAttributeCollectionExtensions
{
    public static bool TryParseBool(this XmlAttributeCollection self, string name, out bool value)
    {
        ArgumentNullException.ThrowIfNull(self);
        ArgumentNullException.ThrowIfNull(name);
        value = false;
        return self[name] is { } attribute && bool.TryParse(attribute.Value, out value);
    }

    public static bool TryParseFloat(this XmlAttributeCollection self, string name, NumberStyles style, IFormatProvider provider, out float value)
    {
        ArgumentNullException.ThrowIfNull(self);
        ArgumentNullException.ThrowIfNull(name);
        value = 0;
        return self[name] is { } attribute && float.TryParse(attribute.Value, style, provider, out value);
    }

    // A missing or unreadable attribute leaves the field as it is.
    internal static void Read(this XmlAttributeCollection self, string name, ref bool field)
    {
        if (self.TryParseBool(name, out var value))
        {
            field = value;
        }
    }

    internal static void Read(this XmlAttributeCollection self, string name, ref float field)
    {
        if (self.TryParseFloat(name, NumberStyles.Any, CultureInfo.InvariantCulture, out var value))
        {
            field = value;
        }
    }

    internal static void ReadParameters(this XmlElement element, Action<string, object> add)
    {
        foreach (var parameter in element.Children("parameter"))
        {
            if (parameter.GetAttribute("key") is { Length: > 0 } key)
            {
                add(key, parameter.InnerText);
            }
        }
    }

    internal static IEnumerable<XmlElement> Children(this XmlElement element, string name)
    {
        foreach (XmlNode child in element.ChildNodes)
        {
            if (child is XmlElement found && found.Name == name)
            {
                yield return found;
            }
        }
    }
}
