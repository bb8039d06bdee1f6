/*
 * Turns a tap on a link inside a text into an opened page. The id under the pointer is looked up
 * among the configuration's links, LegalPages decides whether the page can open and whether to ask
 * a grown-up, and OpenLink then counts the click and opens it. When created, it can also fill the
 * text from a localization key.
 */
using System;
using Engine.Objects;
using Engine.Screen.Controls;
using Engine.Screen.Letters;
using Roded.Debugging;
using Roded.Localization;
using Roded.Services;
using Roded.UI;

namespace Roded.Legal;

/// <summary>Lets the words of a text lead to the pages of the notice.</summary>
public sealed class LinkHandler : SceneComponent, IPointerClick
{
    [Authored]
    private TextGraphic _text;

    [Authored]
    private string _localizationKey = "";

    [Authored]
    private bool _useWebView = true;

    /// <summary>
    /// Read only in OnCreated; a key set later doesn't change the text that is shown.
    /// </summary>
    public string LocalizationKey { get => _localizationKey; set => _localizationKey = value; }

    public void OnPointerClicked(PointerEvent pointer)
    {
        if (_text.LinkAt(pointer.Position) is not { } id || LegalRequirementsManager.Configuration is not { } configuration)
        {
            return;
        }
        // The id must equal TextKey exactly, case included, so "Privacy" doesn't find "privacy".
        if (configuration.Links.Find(link => string.Equals(link.TextKey, id, StringComparison.Ordinal)) is not { } item)
        {
            Devorni.LogWarning("Legal", $"The text has a link \"{id}\" that the configuration doesn't know.");
            return;
        }
        if (LegalPages.CanOpen(item.UrlMap.Url, item.Tag))
        {
            LegalPages.AskFirst(configuration.LinksUseAgeGate, () => OpenLink(item), LegalPages.IsOutside(item.UrlMap.Url, item.Tag));
            // Logged once the question has been put, whatever the answer, so it tells of taps.
            // AddClick in OpenLink runs only when the page is really to be opened.
            LogTelemetry(item.Tag.ToString());
        }
    }

    public void OpenLink(PopupItem item)
    {
        LegalRequirementsManager.AddClick(item.Tag);
        LegalPages.Open(item.UrlMap.Url, item.Tag, _useWebView);
    }

    public static void LogTelemetry(string text) => LegalPopupTelemetry.LogEvent("Link", new() { ["Link"] = text });

    /// <summary>
    /// A missing text component stops with an exception, as nothing here works without it. With an
    /// empty key or no localization service the authored text stays; a key without a text empties
    /// it.
    /// </summary>
    protected override void OnCreated()
    {
        if (!Alive(_text))
        {
            throw new InvalidOperationException("The text with the links is missing.");
        }
        if (_localizationKey.Length > 0 && CoreServices.TryGet<ILocalizationService>(out var service))
        {
            _text.Text = ZUIText.ShowBreaks(service.GetText(_localizationKey) ?? "");
        }
    }
}
