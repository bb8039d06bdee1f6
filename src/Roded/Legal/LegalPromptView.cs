/*
 * Fills the notice from its dialog parameters: link copies and a logo from the configuration, then
 * either the plain message or a rich text. Without a configuration it stays an ordinary dialog.
 * The rich text's key is kept in _richMessage, so that a change of locale or of sharing can look
 * its words up again while the notice is open.
 */
using System.Collections.Generic;
using System.Globalization;
using Engine.Device;
using Engine.Objects;
using Engine.Screen.Letters;
using Roded.Analytics;
using Roded.Localization;
using Roded.Localization.Locales;
using Roded.Services;
using Roded.UI;
using Roded.UI.Views.Dialogs;
using Roded.UserData;

namespace Roded.Legal;

/// <summary>Fills itself in from a link of the configuration.</summary>
public interface ILegalPopupUIElement
{
    void Setup(PopupItem item);
}

/// <summary>The notice for grown-ups: a dialog with links.</summary>
public sealed class LegalPromptView : DialogPromptView
{
    public const string LegalConfig = "LEGAL_CONFIG";
    public const string LegalPromptText = "LEGAL_PROMPT_TEXT";

    /// <summary>Hidden when there are no links.</summary>
    [Authored]
    private SceneObject _linkParent;

    [Authored]
    private Transform _linkAnchor;

    /// <summary>Switched off; its copies are shown.</summary>
    [Authored]
    private LegalLink _linkPrefab;

    [Authored]
    private SceneObject _esrbLogo;

    /// <summary>Takes the place of the plain message, with links among its words.</summary>
    [Authored]
    private TextGraphic _tmpText;

    /// <summary>
    /// The last link created with each tag, or null if the configuration has none. SetUpRichText
    /// hides them.
    /// </summary>
    private LegalLink _eulaLink;
    private LegalLink _ppLink;
    /// <summary>
    /// The key as given, before GetMessage adds the kinds of shared data to it. While it is empty,
    /// ShowRichMessage leaves the text alone.
    /// </summary>
    private string _richMessage;

    public override void OnViewLoaded(Dictionary<string, object> parameters)
    {
        base.OnViewLoaded(parameters);
        var given = new LegalPromptParameters(parameters);
        if (!given.HasConfiguration)
        {
            return;
        }
        var configuration = given.Configuration;
        // A key without a living configuration skips the links and the logo, but the message is
        // still set up.
        if (Alive(configuration))
        {
            CreateLinks(configuration.Links);
            SetActive(_esrbLogo, configuration.EsrbLogo.Show);
        }
        if (given.IsPlain)
        {
            SetActive(IfAlive(MessageText)?.SceneObject, true);
            SetActive(IfAlive(_tmpText)?.SceneObject, false);
        }
        else if (Alive(_tmpText))
        {
            // The date is reported only once it has come, as UpdateNoticeDate also answers for a
            // missing or unreadable date.
            if (Alive(configuration) && LegalRequirementsManager.IsUpdateAvailable())
            {
                RodedTelemetry.SetUserProperty("EULA_NOTICE_DATE", configuration.UpdateNoticeDate.ToString(CultureInfo.CurrentCulture));
            }
            SetUpRichText(given);
            RodedTelemetry.LogEvent("OpenLegalPopup", null, ignoreWhitelist: true);
        }
    }

    /// <summary>
    /// Leaves the close to the flow that handles this action, without calling the base method.
    /// </summary>
    protected override void OnCloseButtonReleased(IZUIButton button) => DialogBuilder.TriggerFlowAction("CLOSE_LEGAL_PROMPT", null);

    protected override void OnLocaleUpdated(Locale locale)
    {
        base.OnLocaleUpdated(locale);
        ShowRichMessage();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        // A server may get its address, or lose it, while the notice stands there.
        Sharing.Changed += ShowRichMessage;
    }

    /// <summary>
    /// Takes back the handler from OnEnabled; otherwise a disabled notice would still be redrawn,
    /// and enabling it again would add a second handler.
    /// </summary>
    protected override void OnDisabled()
    {
        Sharing.Changed -= ShowRichMessage;
        base.OnDisabled();
    }

    /// <summary>
    /// Locale and sharing changes can arrive when there is no text graphic or no localization
    /// service, so both are checked each time.
    /// </summary>
    private void ShowRichMessage()
    {
        if (Alive(_tmpText) && CoreServices.TryGet<ILocalizationService>(out var service))
        {
            ShowRichMessage(service);
        }
    }

    private static void SetActive(SceneObject thing, bool isActive)
    {
        if (Alive(thing))
        {
            thing.SetActive(isActive);
        }
    }

    private void CreateLinks(List<PopupItem> items)
    {
        SetActive(_linkParent, items.Count > 0);
        if (!Alive(_linkPrefab))
        {
            return;
        }
        foreach (var item in items)
        {
            var link = Instantiate(_linkPrefab.SceneObject, _linkAnchor).GetComponent<LegalLink>();
            // The prefab is switched off, so its copy has to be switched on.
            link.SceneObject.SetActive(true);
            link.Setup(item);
            (_ppLink, _eulaLink) = item.Tag switch
            {
                LinkTag.PrivacyPolicy => (link, _eulaLink),
                LinkTag.Eula => (_ppLink, link),
                _ => (_ppLink, _eulaLink),
            };
        }
    }

    private void ShowRichMessage(ILocalizationService service)
    {
        if (!string.IsNullOrEmpty(_richMessage))
        {
            // GetMessage is asked on each call because the wanted sharing may have changed. It
            // prefers a key ending in the names of that data and falls back to the plain key if
            // that text is missing.
            _tmpText.Text = ZUIText.ShowBreaks(service.GetText(LegalRequirementsManager.GetMessage(_richMessage).Key) ?? "");
        }
    }

    /// <summary>
    /// Expects a living _tmpText, which OnViewLoaded has checked. The plain message gives way only
    /// if there is both a localization service and a message.
    /// </summary>
    private void SetUpRichText(LegalPromptParameters given)
    {
        if (CoreServices.TryGet<ILocalizationService>(out var service) && given.HasMessage)
        {
            SetActive(IfAlive(MessageText)?.SceneObject, false);
            SetActive(_tmpText.SceneObject, true);
            _richMessage = given.Message;
            ShowRichMessage(service);
            // Upright windows get twice the size limit, so 40 becomes 80. It is multiplied in
            // place and therefore stays out of ShowRichMessage, which runs again on each change.
            if (Window.Width < Window.Height)
            {
                _tmpText.MaxSize *= 2;
            }
        }
        // The words themselves lead there.
        SetActive(IfAlive(_eulaLink)?.SceneObject, false);
        SetActive(IfAlive(_ppLink)?.SceneObject, false);
    }
}
