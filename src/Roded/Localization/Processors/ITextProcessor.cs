using Roded.Localization.Locales;

namespace Roded.Localization.Processors;

/// <summary>Can change a text before it is shown.</summary>
public interface ITextProcessor
{
    bool IsSupported(Locale locale);

    string Process(string text);
}
