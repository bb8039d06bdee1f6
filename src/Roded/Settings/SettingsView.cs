/*
 * Runs the settings screen from loading to closing. When loaded it subscribes to configuration
 * changes, applies the current configuration and then collects the sections, whose status is
 * refreshed again at each gain of focus. Each configuration rebuilds the custom buttons and is
 * then handed to the components below the view. While the screen is open, the cameras outside the
 * ignore list are off.
 */
using System;
using System.Collections.Generic;
using System.Globalization;
using Engine.Objects;
using Roded.Cameras;
using Roded.UI.Views;

namespace Roded.Settings;

/// <summary>The screen for grown-ups: switches, languages, texts, and the ways out of the game.</summary>
public sealed class SettingsView : ZUIView
{
    private static readonly List<string> s_ignoredCameras = ["GUICamera"];

    /// <summary>Holds the rows.</summary>
    [Authored]
    private SceneObject _content;

    private readonly List<SceneObject> _customButtons = [];
    private SettingsConfiguration _configuration;
    private List<SettingsSection> _sections = [];

    public override void OnViewLoaded(Dictionary<string, object> parameters)
    {
        base.OnViewLoaded(parameters);
        SettingsInitializer.ConfigurationUpdated += OnConfigurationUpdated;
        OnConfigurationUpdated(SettingsInitializer.Configuration);
        // Comes after the configuration has been applied, so sections inside custom buttons are
        // found as well.
        _sections = GetComponentsInChildren<SettingsSection>(true);
        UpdateSections();
    }

    protected override void OnViewOpened()
    {
        base.OnViewOpened();
        // The screen covers the whole picture, so no other camera needs to draw.
        CameraManager.Instance?.SetAllCamerasEnabled(false, s_ignoredCameras);
    }

    protected override void OnFocusGain()
    {
        base.OnFocusGain();
        // What decides a section's status may have changed while another view had the focus.
        UpdateSections();
    }

    protected override void OnViewClosed()
    {
        // Uses the same ignore list as at opening, so the cameras left alone then are left alone
        // now.
        CameraManager.Instance?.SetAllCamerasEnabled(true, s_ignoredCameras);
        base.OnViewClosed();
        SettingsInitializer.ConfigurationUpdated -= OnConfigurationUpdated;
    }

    protected override void OnDestroyed()
    {
        // The view may be destroyed without having been closed; removing a handler a second time
        // does no harm.
        SettingsInitializer.ConfigurationUpdated -= OnConfigurationUpdated;
        base.OnDestroyed();
    }

    private void OnConfigurationUpdated(SettingsConfiguration configuration)
    {
        // There may be no configuration yet when the view loads; the event brings it later.
        if (!Alive(configuration))
        {
            return;
        }
        _configuration = configuration;
        // First, so that the new buttons also receive the configuration and the style in the steps
        // below.
        ApplyCustomButtons();
        foreach (var part in GetComponentsInChildren<ISettingsConfigurable>(true))
        {
            part.Configuration = configuration;
        }
        SetStyle(Style);
    }

    private void UpdateSections() => _sections.ForEach(static section => section.UpdateEnabledStatus());

    // Rows are called "Row00" and so on; a button whose name says one goes there, any other before the last.
    private void ApplyCustomButtons()
    {
        foreach (var button in _customButtons)
        {
            // Removed at once, because old buttons still among the rows would shift the positions
            // counted below.
            DestroyNow(button);
        }
        _customButtons.Clear();
        if (!Alive(_content))
        {
            return;
        }
        var rows = _content.Transform;
        foreach (var template in _configuration.CustomButtons)
        {
            if (!Alive(template))
            {
                continue;
            }
            var button = Instantiate(template);
            _customButtons.Add(button);
            button.Transform.SetParent(rows, keepWorldPose: false);
            button.Transform.LocalScale = Engine.Numbers.Vector3.One;
            // Only the fourth and fifth characters are read, so "Row03" gives 3. The first three
            // aren't checked.
            if (button.Name.Length >= 5 && int.TryParse(button.Name.AsSpan(3, 2), NumberStyles.Any, CultureInfo.InvariantCulture, out var row))
            {
                button.Transform.SiblingIndex = row;
                // The rows behind have moved down by one, so each is renamed after its new place:
                // with a button put at 3, the old "Row03" becomes "Row04".
                for (var i = row + 1; i < rows.ChildCount; i++)
                {
                    rows.GetChild(i).SceneObject.Name = string.Create(CultureInfo.InvariantCulture, $"Row{i:00}");
                }
            }
            else
            {
                // The button is already counted as the last child. With 10 rows before it the
                // count is 11, so it goes to index 9 and the former last row moves to 10.
                button.Transform.SiblingIndex = rows.ChildCount - 2;
            }
        }
    }
}
