/*
 * Turns a locale into the name of a resource folder, reads the XML texts there and gathers their
 * LocalizedString entries into one dictionary. GetStrings gets the folder from GetRodedLocaleID
 * and pulls the texts one by one from TextFiles, which loads nothing until the loop asks for the
 * first.
 */
using System;
using System.Collections.Generic;
using System.Xml;
using Engine.Assets;
using Roded.Localization.Locales;
using static Roded.Localization.Locales.LanguageCodes;
using static Roded.Localization.Locales.RegionCodes;
using static Roded.Localization.Locales.ScriptCodes;

namespace Roded.Localization.Content;

/// <summary>Reads tables in the older format, where content still has some.</summary>
public sealed class XmlContentProvider : IContentProvider
{
    private const string Folder = "XML/LocalizedStrings/";

    public Dictionary<string, string> GetStrings(Locale locale, string fileName)
    {
        ArgumentNullException.ThrowIfNull(locale);
        var strings = new Dictionary<string, string>();
        foreach (var text in TextFiles.Read(Folder + GetRodedLocaleID(locale), fileName))
        {
            var document = new XmlDocument();
            document.LoadXml(text);
            foreach (XmlNode entry in document.GetElementsByTagName("LocalizedString"))
            {
                // An entry needs a key with text and a Value element. An empty Value counts and
                // gives an empty string.
                if (entry["Key"]?.InnerText is { Length: > 0 } key && entry["Value"] is { } value)
                {
                    // A key that comes again, in the same text or a later one, replaces the
                    // earlier value. A backslash followed by n in the XML becomes a real line
                    // break.
                    strings[key] = value.InnerText.Replace("\\n", "\n", StringComparison.Ordinal);
                }
            }
        }
        return strings;
    }

    /// <summary>How folders and localized pictures name a locale: "EN_US", "ES_LA", "ZH".</summary>
    public static string GetRodedLocaleID(Locale locale)
    {
        if (locale.Language.Alpha2 == ISO6391.Alpha2.ZH && locale.Script.Alpha4 == ISO15924.Alpha4.HANS)
        {
            return "ZH";
        }
        // es-419 gives "ES_LA", while es-MX falls through to "ES_MX" and zh-Hant to "ZH_HANT".
        return locale.Language.Alpha2 == ISO6391.Alpha2.ES && locale.Region.Numeric == Unm49.Numeric._419
            ? "ES_LA"
            : locale.ID.Replace('-', '_').ToUpperInvariant();
    }
}

internal static class TextFiles
{
    /// <summary>The texts of a folder, or of one file in it. Empty files are left out.</summary>
    public static IEnumerable<string> Read(string folder, string fileName)
    {
        IReadOnlyList<TextAsset> files = string.IsNullOrEmpty(fileName)
            ? Resources.LoadAll<TextAsset>(folder)
            : Resources.Load<TextAsset>($"{folder}/{fileName}") is { } file ? [file] : [];
        foreach (var found in files)
        {
            // XmlDocument.LoadXml would throw on an empty text.
            if (!string.IsNullOrEmpty(found.Text))
            {
                yield return found.Text;
            }
        }
    }
}
