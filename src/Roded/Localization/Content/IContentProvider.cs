using System.Collections.Generic;
using Roded.Localization.Locales;

namespace Roded.Localization.Content;

/// <summary>Reads string tables: those of a file, or with an empty name of every file that the locale has.</summary>
public interface IContentProvider
{
    Dictionary<string, string> GetStrings(Locale locale, string fileName);
}
