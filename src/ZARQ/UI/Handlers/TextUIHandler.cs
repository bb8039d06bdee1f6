using Engine.Motion;
using Engine.Objects;
using Roded.UI;
using UIService = ZARQ.Services.UIService;

namespace ZARQ.UI;

/// <summary>A banner with a few words.</summary>
public class TextUIHandler : UIHandler
{
    public const string LOCALIZED_KEY_PARAMETER = "TextLocalizedKeyParameter";

    [Authored, Needed]
    private TimelinePlayer m_ShowTimeline;

    [Authored, Needed]
    private TimelinePlayer m_HideTimeline;

    [Authored, Needed]
    private ZUIText m_LocalizedText;

    /// <summary>The key itself shows where nobody has translated it.</summary>
    public void SetLocalizedKey(string localizedKey)
    {
        m_LocalizedText.SetLocalizationKey(localizedKey);
        m_LocalizedText.SetValue(ZUIText.GetLocalizedText(localizedKey, localizedKey));
    }

    public override void Initialize(UIService uiService)
    {
        base.Initialize(uiService);
        m_ShowTimeline.Stopped += OnShowStopped;
        m_HideTimeline.Stopped += OnHideStopped;
        // At rest on its first picture.
        m_ShowTimeline.Time = 0;
        m_ShowTimeline.Evaluate();
        if (OptionalParameters?.TryGetValue(LOCALIZED_KEY_PARAMETER, out var key) == true)
        {
            SetLocalizedKey(key);
        }
    }

    public override void Dispose()
    {
        base.Dispose();
        m_ShowTimeline.Stopped -= OnShowStopped;
        m_HideTimeline.Stopped -= OnHideStopped;
        m_ShowTimeline.Stop();
        m_HideTimeline.Stop();
    }

    protected override void OnShowing()
    {
        base.OnShowing();
        m_ShowTimeline.Play();
    }

    protected override void OnHiding()
    {
        m_ShowTimeline.Stop();
        m_HideTimeline.Play();
        base.OnHiding();
    }

    private void OnShowStopped(TimelinePlayer player) => OnShown();

    private void OnHideStopped(TimelinePlayer player) => OnHidden();
}
