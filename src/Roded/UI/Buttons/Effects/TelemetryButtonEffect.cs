using System.Collections.Generic;
using Engine.Objects;
using Roded.Analytics;

namespace Roded.UI;

/// <summary>Tells telemetry that a button was used.</summary>
public sealed class TelemetryButtonEffect : ZUIButtonEffect
{
    private const string UserType = "Paid";

    [Authored]
    private string _eventName = "";

    [Authored]
    private bool _logSelectedEvent;

    [Authored]
    private bool _logDeselectedEvent;

    [Authored]
    private bool _logPressedEvent;

    [Authored]
    private bool _logReleasedEvent;

    [Authored]
    private bool _prependUserType = true;

    [Authored]
    private bool _ignoreWhitelist = true;

    [Authored]
    private Dictionary<string, string> _parameters = [];

    /// <summary>Sent with every event; more may be added.</summary>
    public Dictionary<string, string> Parameters => _parameters;

    public static void LogEvent(string eventName, Dictionary<string, string> parameters, bool ignoreWhitelist)
    {
        if (!string.IsNullOrEmpty(eventName))
        {
            RodedTelemetry.LogEvent(eventName, parameters, ignoreWhitelist);
        }
    }

    public void LogEvent(string eventType)
    {
        if (string.IsNullOrEmpty(eventType))
        {
            return;
        }
        if (Button is ZUIToggle toggle)
        {
            // The toggle changes only after this touch.
            _parameters["Toggled"] = (!toggle.IsOn).ToString();
        }
        LogEvent(FormatEventName(_eventName, eventType), _parameters, _ignoreWhitelist);
    }

    /// <summary>Such as Paid.Settings_Tapped.</summary>
    public string FormatEventName(string baseName, string eventType)
        => $"{(_prependUserType ? UserType + "." : "")}{baseName}_{eventType}";

    protected override void OnButtonPressed(IZUIButton button) => LogIf(_logPressedEvent, "Tapped");

    protected override void OnButtonReleased(IZUIButton button) => LogIf(_logReleasedEvent, "Released");

    protected override void OnButtonSelected(IZUIButton button) => LogIf(_logSelectedEvent, "Selected");

    protected override void OnButtonDeselected(IZUIButton button) => LogIf(_logDeselectedEvent, "Deselected");

    private void LogIf(bool isLogged, string eventType)
    {
        if (isLogged)
        {
            LogEvent(eventType);
        }
    }
}
