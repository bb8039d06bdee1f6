using Engine.Motion;
using Engine.Objects;
using Roded.UI.Components.Text;

namespace ZARQ.UI;

/// <summary>A banner with a few words.</summary>
public class TextUIHandler : UIHandler
{
    public const string LOCALIZED_KEY_PARAMETER = "TextLocalizedKeyParameter";

    [Authored]
    protected TimelinePlayer m_ShowTimeline;

    [Authored]
    protected TimelinePlayer m_HideTimeline;

    [Authored]
    protected LocalizedText m_LocalizedText;

    public void SetLocalizedKey(string localizedKey)
    {
    }
}
