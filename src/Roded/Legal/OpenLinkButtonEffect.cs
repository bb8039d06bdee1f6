/*
 * Opens a legal page from a button. A press checks that the page can open, asks a grown-up if
 * needed, and only then runs OpenURL, which logs, counts and opens. The subclass for the rating
 * logo takes its address from the configuration before it hands over to the same path, and logs
 * under another name.
 */
using System.Collections.Generic;
using Engine.Objects;
using Engine.Screen.Letters;
using Roded.UI;

namespace Roded.Legal;

/// <summary>Opens the page of a link, past a question for grown-ups if it wants one.</summary>
public class OpenLinkButtonEffect : ZUIButtonEffect
{
    [Authored]
    private TextGraphic _text;

    [Authored]
    private string _url = "";

    [Authored]
    private bool _useAgeGate;

    [Authored]
    private LinkTag _tag;

    /// <summary>
    /// Kept between presses: LogTelemetry overwrites its own entry each time, and a subclass fills
    /// it with its own key.
    /// </summary>
    protected readonly Dictionary<string, string> TelemetryParameters = [];

    public string URL { get => _url; set => _url = value; }

    public bool UseAgeGate { get => _useAgeGate; set => _useAgeGate = value; }

    public LinkTag Tag { get => _tag; set => _tag = value; }

    protected override void OnButtonPressed(IZUIButton button)
    {
        base.OnButtonPressed(button);
        if (LegalPages.CanOpen(_url, _tag))
        {
            LegalPages.AskFirst(_useAgeGate, OpenURL, LegalPages.IsOutside(_url, _tag));
        }
    }

    /// <summary>
    /// Runs only after AskFirst lets it, so the telemetry here tells of openings, not of mere
    /// presses.
    /// </summary>
    protected virtual void OpenURL()
    {
        LogTelemetry();
        // A link without a tag still opens, but isn't counted.
        if (_tag != LinkTag.Undefined)
        {
            LegalRequirementsManager.AddClick(_tag);
        }
        LegalPages.Open(_url, _tag, useWebView: true);
    }

    protected virtual void LogTelemetry()
    {
        TelemetryParameters["Link"] = IfAlive(_text)?.Text ?? "";
        LegalPopupTelemetry.LogEvent("Link", TelemetryParameters);
    }
}

/// <summary>Opens the rating board's page, where the notice lets its sign be touched.</summary>
public sealed class ESRBButtonEffect : OpenLinkButtonEffect
{
    /// <summary>
    /// The address and the gate setting are copied before the base call, because that reads them.
    /// They replace the authored values at each press; with no logo, or one that can't be tapped,
    /// nothing happens.
    /// </summary>
    protected override void OnButtonPressed(IZUIButton button)
    {
        if (LegalRequirementsManager.Configuration is { EsrbLogo: { CanTap: true } logo })
        {
            (URL, UseAgeGate) = (logo.Url, logo.UseAgeGate);
            base.OnButtonPressed(button);
        }
    }

    protected override void LogTelemetry()
    {
        TelemetryParameters["Logo"] = "ESRB";
        LegalPopupTelemetry.LogEvent("Logo", TelemetryParameters);
    }
}
