using Roded.UI;

namespace ZARQ.Flow;

public static class FlowManagerUtility
{
    /// <summary>The default until the game speaks a language.</summary>
    public static string GetLocalizedText(string key, string defaultValue) => ZUIText.GetLocalizedText(key, defaultValue);
}
