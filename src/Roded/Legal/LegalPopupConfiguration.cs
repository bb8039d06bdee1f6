using System;
using System.Collections;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using Roded.Configurations.Filtering;
using Roded.Extensions;
using Roded.Json;
using Roded.Localization.Configurations;

namespace Roded.Legal;

/// <summary>The page to which a link of the notice leads.</summary>
public enum LinkTag
{
    Undefined = 0,
    PrivacyPolicy = 1,
    Eula = 2,
}

/// <summary>A link of the notice. The key of its text is also its id in the message.</summary>
public sealed class PopupItem
{
    private readonly string _text = "";
    private readonly LocalizedUrl _urlMap = new();
    private readonly bool _useAgeGate = true;
    private readonly LinkTag _tag;

    public PopupItem()
    {
    }

    public PopupItem(Hashtable json)
    {
        ArgumentNullException.ThrowIfNull(json);
        _text = json.GetValue("Text", "");
        _urlMap.Load(json["URL"] as Hashtable);
        _useAgeGate = json.GetValue("UseAgeGate", true);
        _tag = json.GetValue(nameof(LinkTag), LinkTag.Undefined);
    }

    public string TextKey => _text;

    public LocalizedUrl UrlMap => _urlMap;

    public bool UseAgeGate => _useAgeGate;

    public LinkTag Tag => _tag;
}

/// <summary>The notice for grown-ups: whether there is one, its date, and its texts.</summary>
public sealed class LegalPopupConfiguration : FilterableConfiguration
{
    private bool _enabled;
    private string _titleKey = "";
    private string _messageKey = "";
    private List<PopupItem> _links = [];
    private bool _showCloseButton;
    private ExternalLogo _esrbLogo = Defaults.ESRB;
    private Hashtable _update = [];
    private bool _useAgeGate = true;
    private bool _linksUseAgeGate = true;
    private string _modernMessageKey = Defaults.ModernMessageKey;
    private bool _useNewPopup;

    public override string Key => "LegalPopup";

    public bool Enabled => _enabled;

    public string TitleKey => _titleKey;

    /// <summary>A new one brings the plain notice back.</summary>
    public string MessageKey => _messageKey;

    public string ModernMessageKey => _modernMessageKey;

    public List<PopupItem> Links => _links;

    public ExternalLogo EsrbLogo => _esrbLogo;

    public bool ShowCloseButton => _showCloseButton;

    public Hashtable Update => _update;

    /// <summary>Asks for a grown-up before the notice shows.</summary>
    public bool UseAgeGate => _useAgeGate;

    public bool LinksUseAgeGate => _linksUseAgeGate;

    /// <summary>The notice with a date: a new date brings it back.</summary>
    public bool UseNewPopup => _useNewPopup;

    /// <summary>From when on the current notice is to be shown.</summary>
    public DateTime UpdateNoticeDate
        => NoticeDate is not { } text ? DateTime.Now.AddDays(-1)
            : DateTime.TryParse(text, CultureInfo.InvariantCulture, out var date) ? date : DateTime.MinValue;

    private string NoticeDate => _update?["NoticeDate"]?.ToString();

    public string GetUpdateMessageKey() => _update?["UpdateMessageKey"]?.ToString();

    public string GetCurrentUpdateSaveKey() => NoticeDate is { } date ? "Update-" + date : "";

    protected override void LoadFromJsonFile(JsonFile file)
    {
        if (!Alive(file) || file.Values is not { } root)
        {
            return;
        }
        _enabled = root.GetValue("Enabled", false);
        _titleKey = root.GetValue("TitleKey", "");
        _messageKey = root.GetValue("MessageKey", "");
        _modernMessageKey = root.GetValue("ModernMessageKey", Defaults.ModernMessageKey);
        _showCloseButton = root.GetValue("ShowCloseButton", false);
        _esrbLogo = ExternalLogo.Parse(root["ESRB"], Defaults.ESRB);
        _links = [.. (root["Links"] as ArrayList ?? []).OfType<Hashtable>().Select(static json => new PopupItem(json))];
        _useAgeGate = root.GetValue("UseAgeGate", true);
        _linksUseAgeGate = root.GetValue("LinksUseAgeGate", true);
        _useNewPopup = root.GetValue("UseNewPopup", false);
        _update = root.GetValue<Hashtable>("Update", []);
    }

    public static class Defaults
    {
        public const string ModernMessageKey = "LEGAL_POPUP_FIRST_MESSAGE";

        /// <summary>Has no address here: the configuration names it.</summary>
        public static readonly ExternalLogo ESRB = new(Show: true, CanTap: true, Url: "", UseAgeGate: true);
    }
}
