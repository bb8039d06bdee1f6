/*
 * Keeps the settings of the tracks and the events that let the game change them in static members.
 * A Get method raises the event of its setting and only then reads the property, so its answer can
 * differ from call to call. Reading a property directly skips the event and gives the value
 * written last. The two label styles are built from a colour and a font size and kept until one of
 * these changes. Reset gives the start values when the class is first used and again before the
 * first scene.
 */
using System;
using Engine.Frame;
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen.Pages;

namespace Roded.Gameplay.Tracks;

/// <summary>Settings that all tracks share. Before a setting is read its event is raised, in which the game can change the setting.</summary>
public class TrackConfig
{
    /// <summary>
    /// A listener should set the property and not call the Get method, which would raise the same
    /// event again from within.
    /// </summary>
    public static event Action OnSetBezierHandleSize;
    public static event Action OnSetBezierLabelColour;
    public static event Action OnSetBezierLabelFontSize;
    public static event Action OnSetDrawSegmentHandlerGizmos;
    public static event Action OnSetMinTileDistance;
    public static event Action OnSetMinTrackPieceSnapDistance;
    public static event Action OnSetNormalHandleSize;
    public static event Action OnSetNormalLabelColour;
    public static event Action OnSetPathFollowerFov;
    public static event Action OnSetPathFollowerLookAt;
    public static event Action OnSetPathFollowerSpeed;
    /// <summary>
    /// Belongs to PathFollowerStartEndDistance.
    /// </summary>
    public static event Action OnSetPathFollowerStateEndDistance;
    public static event Action OnSetPathFollowerTargetOffset;
    public static event Action OnSetSegmentBoundsPadding;
    public static event Action OnSetSegmentDistancePerUnit;
    public static event Action OnSetNormalLabelFontSize;

    public static float MinTileDistance { get; set; }

    public static float SSegmentDistancePerUnit { get; set; }

    public static float SSegmentBoundsPadding { get; set; }

    public static bool SDrawSegmentHandlerGizmos { get; set; }

    public static Color NormalLabelColour { get; set; }

    public static int NormalLabelFontSize { get; set; }

    public static Color BezierLabelColour { get; set; }

    public static int BezierLabelFontSize { get; set; }

    public static Vector3 PathFollowerTargetOffset { get; set; }

    public static Vector3 PathFollowerLookAt { get; set; }

    public static float PathFollowerSpeed { get; set; }

    public static float PathFollowerStartEndDistance { get; set; }

    public static float PathFollowerFov { get; set; }

    /// <summary>
    /// TrackController.DoMeet compares against its square: a larger value joins anchors that lie
    /// further apart, and 0 joins only those at the same position.
    /// </summary>
    public static float MinTrackPieceSnapDistance { get; set; }

    public static float BezierHandleSize { get; set; }

    public static float NormalHandleSize { get; set; }

    private static GuiStyle NormalLabelStyle;
    private static GuiStyle BezierLabelStyle;

    static TrackConfig() => Reset();

    /// <summary>Two anchors so near to each other, in metres, are one.</summary>
    public static float GetTrackPieceSnapDistance() => Ask(OnSetMinTrackPieceSnapDistance, static () => MinTrackPieceSnapDistance);

    public static float GetMinTileDistance() => Ask(OnSetMinTileDistance, static () => MinTileDistance);

    /// <summary>How many metres of a path one of its segments covers.</summary>
    public static float GetSegmentDistancePerUnit() => Ask(OnSetSegmentDistancePerUnit, static () => SSegmentDistancePerUnit);

    public static float GetSegmentBoundsPadding() => Ask(OnSetSegmentBoundsPadding, static () => SSegmentBoundsPadding);

    public static bool GetDrawSegmentHandlerGizmos() => Ask(OnSetDrawSegmentHandlerGizmos, static () => SDrawSegmentHandlerGizmos);

    public static float GetBezierHandleSize() => Ask(OnSetBezierHandleSize, static () => BezierHandleSize);

    public static float GetNormalHandleSize() => Ask(OnSetNormalHandleSize, static () => NormalHandleSize);

    /// <summary>How a tool writes beside the lean of a track.</summary>
    public static GuiStyle GetNormalLabelStyle()
    {
        // Both events come before the call below, because its arguments are read at that moment
        // and the style depends on both values.
        Guard.Raise(OnSetNormalLabelColour);
        Guard.Raise(OnSetNormalLabelFontSize);
        return Write(ref NormalLabelStyle, NormalLabelColour, NormalLabelFontSize);
    }

    /// <summary>How a tool writes beside the points of a track.</summary>
    public static GuiStyle GetBezierLabelStyle()
    {
        Guard.Raise(OnSetBezierLabelColour);
        Guard.Raise(OnSetBezierLabelFontSize);
        // Each kind of label has its own kept style. With a shared one, calls for labels of
        // different colours would replace it in turn.
        return Write(ref BezierLabelStyle, BezierLabelColour, BezierLabelFontSize);
    }

    public static Vector3 GetPathFollowerTargetOffset() => Ask(OnSetPathFollowerTargetOffset, static () => PathFollowerTargetOffset);

    public static Vector3 GetPathFollowerLookAt() => Ask(OnSetPathFollowerLookAt, static () => PathFollowerLookAt);

    public static float GetPathFollowerSpeed() => Ask(OnSetPathFollowerSpeed, static () => PathFollowerSpeed);

    public static float GetPathFollowerStartEndDistance() => Ask(OnSetPathFollowerStateEndDistance, static () => PathFollowerStartEndDistance);

    public static float GetPathFollowerFov() => Ask(OnSetPathFollowerFov, static () => PathFollowerFov);

    // Keeps the same style as long as nothing has changed.
    private static GuiStyle Write(ref GuiStyle style, Color color, int fontSize)
    {
        // The first call after a reset starts from the label of the skin. If that already has the
        // wanted colour and size, the skin's own object is returned, so callers should not change
        // what they get.
        style ??= Gui.Skin.Label;
        // The "with" makes a copy, which leaves the skin's label as it was. If the size goes from
        // 16 to 20, one new style is made and kept, and later calls with 20 return that same
        // object.
        return style.TextColor == color && style.FontSize == fontSize ? style : style = style with { TextColor = color, FontSize = fontSize };
    }

    /// <summary>
    /// Takes the value as a function so that it is read after the listeners have run. Passed as a
    /// plain value it would be read before: if a listener sets PathFollowerSpeed from 1 to 3, the
    /// caller would still get 1.
    /// </summary>
    private static T Ask<T>(Action listeners, Func<T> value)
    {
        Guard.Raise(listeners);
        return value();
    }

    /// <summary>
    /// Overwrites settings that were changed before the first scene. Dropping the styles makes the
    /// next call start again from the current skin.
    /// </summary>
    [StartHook(StartMoment.BeforeFirstScene)]
    private static void Reset()
    {
        (MinTileDistance, SSegmentDistancePerUnit, SSegmentBoundsPadding, SDrawSegmentHandlerGizmos) = (155, 0.25f, 0.05f, false);
        (NormalLabelColour, NormalLabelFontSize, BezierLabelColour, BezierLabelFontSize) = (new Color(0, 1, 0), 16, new Color(1, 1, 1), 16);
        (PathFollowerTargetOffset, PathFollowerLookAt) = (default, default);
        (PathFollowerSpeed, PathFollowerStartEndDistance, PathFollowerFov) = (1, 1, 60);
        (MinTrackPieceSnapDistance, BezierHandleSize, NormalHandleSize) = (1, 0.1f, 1);
        (OnSetMinTrackPieceSnapDistance, NormalLabelStyle, BezierLabelStyle) = (null, null, null);
    }
}
