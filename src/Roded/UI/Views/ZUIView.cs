/*
 * Prepares a screen from its flow parameters and switches its input on and off as its state
 * changes. Loading picks a style, hands it to the widgets below the screen, and then applies the
 * optional camera and render mode settings to the canvas. Input means two things that are switched
 * together: the canvas's touchable flag and the screen's own event system. The event system is off
 * from creation on; opening, focus changes and SetCovered then decide through SetInputEnabled.
 */
using System.Collections.Generic;
using Engine.Assets;
using Engine.Objects;
using Engine.Screen;
using Roded.Debugging;
using Roded.Extensions;
using Roded.Flow;
using Roded.UI.Styles;

namespace Roded.UI.Views;

/// <summary>A screen of the kit: it dresses everything on it in one style, and takes touches only while nothing covers it.</summary>
public abstract class ZUIView : View
{
    private const string DefaultStyle = "UI/Styles/DefaultStyle";

    [Authored]
    private ZUIStyleResource _style;

    [Authored]
    private ZUICanvas _canvas;

    [Authored]
    private ZUIEventSystem _eventSystem;

    /// <summary>
    /// Reading gives the style chosen at loading, because the setter only passes its value on to
    /// the widgets and leaves the field as it is.
    /// </summary>
    public ZUIStyleResource Style { get => _style; set => SetStyle(value); }

    public static void SetCanvasTouchable(ZUICanvas canvas, bool isTouchable)
    {
        if (Alive(canvas))
        {
            canvas.IsTouchable = isTouchable;
        }
    }

    public static void SetEventSystemActive(ZUIEventSystem eventSystem, bool isActive)
    {
        if (Alive(eventSystem))
        {
            eventSystem.SceneObject.SetActive(isActive);
        }
    }

    /// <summary>The style that a parameter names or is, or else the kit's.</summary>
    [AliveOrNull]
    public static ZUIStyleResource ParseStyleResource(object value)
    {
        var style = value as ZUIStyleResource;
        if (value is string { Length: > 0 } path)
        {
            style = Resources.Load<ZUIStyleResource>(path);
            if (!Alive(style))
            {
                Devorni.LogWarning($"Failed to load ZUIResource: \"{path}\".");
            }
        }
        return IfAlive(style) ?? IfAlive(ZUIStyle.Instance?.Style) ?? IfAlive(Resources.Load<ZUIStyleResource>(DefaultStyle));
    }

    /// <summary>Restyles all that stands on this screen, and remembers nothing.</summary>
    public void SetStyle(ZUIStyleResource style) => SetStyle(SceneObject, style, includeInactive: true);

    /// <summary>A parameter that the flow handed over; one of another type is an error.</summary>
    public T GetParameterValue<T>(string key) => ViewParameters.Read<T>(Parameters, key);

    public override void OnViewLoaded(Dictionary<string, object> parameters)
    {
        base.OnViewLoaded(parameters);
        _style = ParseStyleResource(GetParameterValue<object>(FlowParameterKeys.Style));
        SetStyle(_style);
        // The style has been applied by now, so a screen without parameters or canvas is still
        // dressed. What follows needs both, and SetRenderMode relies on this check of the canvas.
        if (parameters is null || !Alive(_canvas))
        {
            return;
        }
        // The camera goes only if the value is present, converts to a bool and is true; a value
        // that can't be converted leaves it in place.
        if (parameters.GetValue<string, object>(FlowParameterKeys.DisableCamera, null) is { } disables && LooseValue.TryConvert(disables, null, out bool isDisabled) && isDisabled)
        {
            _canvas.DestroyCamera();
        }
        if (GetParameterValue<string>(FlowParameterKeys.CanvasRenderMode) is { Length: > 0 } name)
        {
            SetRenderMode(name);
        }
    }

    /// <summary>What lies over it without covering it, as the notice for grown-ups, leaves the rest of it to the fingers.</summary>
    public override void SetCovered(bool isCovered)
    {
        base.SetCovered(isCovered);
        // Acts only after focus was lost, when OnFocusLost has switched input off. With isCovered
        // false, input comes back although another screen has the focus; in other states the focus
        // and opening steps decide.
        if (State == ViewStateId.FocusLost)
        {
            SetInputEnabled(!isCovered);
        }
    }

    /// <summary>
    /// A missing or destroyed style changes nothing, so the widgets keep what they have. With
    /// includeInactive, hidden widgets are dressed too and look right when they are shown later.
    /// </summary>
    protected static void SetStyle(SceneObject root, ZUIStyleResource style, bool includeInactive)
    {
        if (!Alive(style))
        {
            return;
        }
        foreach (var widget in root.GetComponentsInChildren<IZUIStylable>(includeInactive))
        {
            widget.Style = style;
        }
    }

    protected override void OnCreated()
    {
        // Off until the screen has opened, so that it takes no input while it is still being
        // loaded.
        SetEventSystemActive(_eventSystem, false);
        base.OnCreated();
    }

    protected override void OnViewOpened()
    {
        base.OnViewOpened();
        // Whoever waited for it may have laid another screen over it already.
        SetInputEnabled(State == ViewStateId.Opened);
    }

    protected override void OnFocusGain()
    {
        SetInputEnabled(true);
        base.OnFocusGain();
    }

    protected override void OnFocusLost()
    {
        SetInputEnabled(false);
        base.OnFocusLost();
    }

    /// <summary>
    /// Canvas and event system are both optional: the two helpers skip whichever is missing or
    /// destroyed.
    /// </summary>
    private void SetInputEnabled(bool isEnabled)
    {
        SetCanvasTouchable(_canvas, isEnabled);
        SetEventSystemActive(_eventSystem, isEnabled);
    }

    /// <summary>
    /// Names must match exactly, including case: "WorldSpace" works, while "worldSpace" only logs a
    /// warning and keeps the present mode.
    /// </summary>
    private void SetRenderMode(string name)
    {
        switch (name)
        {
            case "ScreenSpaceOverlay":
                _canvas.SetRenderMode(CanvasMode.Overlay);
                break;
            case "ScreenSpaceCamera":
                _canvas.SetRenderMode(CanvasMode.Camera);
                break;
            case "WorldSpace":
                _canvas.SetRenderMode(CanvasMode.World);
                break;
            default:
                Devorni.LogWarning($"There is no canvas render mode \"{name}\".");
                break;
        }
    }

    private static class FlowParameterKeys
    {
        public const string Style = "STYLE";
        public const string DisableCamera = "DISABLE_CAMERA";
        public const string CanvasRenderMode = "CANVAS_RENDER_MODE";
    }
}
