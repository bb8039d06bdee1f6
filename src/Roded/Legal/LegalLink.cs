/*
 * Copies an item's text key, address, gate choice and tag to the label and button; LegalPromptView
 * calls Setup on each copy of its prefab.
 */
using Engine.Objects;
using Roded.UI;

namespace Roded.Legal;

/// <summary>One link below the notice.</summary>
public sealed class LegalLink : SceneComponent, ILegalPopupUIElement
{
    [Authored]
    private ZUIText _text;

    [Authored]
    private OpenLinkButtonEffect _buttonEffect;

    public void Setup(PopupItem item)
    {
        _text.LocalizationKey = item.TextKey;
        _buttonEffect.URL = item.UrlMap.Url;
        _buttonEffect.UseAgeGate = item.UseAgeGate;
        _buttonEffect.Tag = item.Tag;
    }
}
