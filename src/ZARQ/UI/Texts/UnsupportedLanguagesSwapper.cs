using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen.Letters;
using Roded.Localization;
using Roded.Services;
using Roded.UI.Components.Text;

namespace ZARQ.UI.Texts;

/// <summary>Shows one of two labels: the finer one, or another in languages whose signs that doesn't have.</summary>
public class UnsupportedLanguagesSwapper : SceneComponent
{
    private static readonly List<string> UNSUPPORTED_LANGUAGES = ["ru", "ja", "zh-Hant", "zh-Hans", "zh", "ko"];

    [Authored, Needed]
    protected SceneObject m_DistanceFieldTextObject;

    [Authored, Needed]
    protected SceneObject m_BoundedTextObject;

    [Authored, Needed]
    protected WorldText m_DistanceFieldText;

    [Authored]
    protected BoundedText m_BoundedText;

    [Authored]
    protected string m_LocalizedKey = "";

    private bool m_IsDistanceFieldTextSupported = true;

    public string CurrentText => m_IsDistanceFieldTextSupported ? m_DistanceFieldText.Text : m_BoundedText.CurrentText;

    public void UpdateText(string text)
    {
        m_DistanceFieldText.Text = text;
        m_BoundedText.UpdateText(text);
        if (m_BoundedText is LocalizedText localized)
        {
            localized.DefaultText = text;
        }
    }

    /// <summary>A key without a translation changes nothing.</summary>
    public virtual void SetLocalizedKey(string key)
    {
        var text = CoreServices.Get<ILocalizationService>()?.GetText(key ?? "") ?? "";
        if (string.IsNullOrEmpty(key) || text.Length == 0)
        {
            return;
        }
        m_LocalizedKey = key;
        UpdateText(text);
        if (m_BoundedText is LocalizedText localized)
        {
            localized.LocalizedKey = key;
        }
    }

    public void SetTextColor(Color color, bool useMaterialColor)
    {
        m_DistanceFieldText.Color = color;
        m_BoundedText.SetTextColor(color, useMaterialColor);
    }

    public void SetTextAlpha(float alpha, bool useMaterialColor)
    {
        m_DistanceFieldText.Color = m_DistanceFieldText.Color with { A = alpha };
        m_BoundedText.SetTextColor(m_BoundedText.TextColor with { A = alpha }, useMaterialColor);
    }

    public void SetTextOutline(Color32 color) => m_DistanceFieldText.Look = m_DistanceFieldText.Look with { OutlineColor = color };

    public void SetShadowColor(Color color)
    {
        if (m_BoundedText is LocalizedTextShadows shadows)
        {
            shadows.SetShadowColor(0, color);
        }
    }

    protected override void OnFirstFrame()
    {
        if (CoreServices.TryGet<ILocalizationService>(out var service))
        {
            m_IsDistanceFieldTextSupported = !UNSUPPORTED_LANGUAGES.Contains(service.Locale?.ID);
        }
        m_DistanceFieldTextObject.SetActive(m_IsDistanceFieldTextSupported);
        m_BoundedTextObject.SetActive(!m_IsDistanceFieldTextSupported);
        if (m_LocalizedKey.Length > 0)
        {
            SetLocalizedKey(m_LocalizedKey);
        }
    }
}
