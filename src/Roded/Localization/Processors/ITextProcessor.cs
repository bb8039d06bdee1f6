using Roded.Localization.Locales;

namespace Roded.Localization.Processors;

/// <summary>Has the last word on a text before somebody shows it.</summary>
public interface ITextProcessor
{
    bool IsSupported(Locale locale);

    string Process(string text);
}
