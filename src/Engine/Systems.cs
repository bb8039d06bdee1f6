using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Frame;
using Engine.Objects;

namespace Engine;

/// <summary>
/// All parts of the engine that have state of their own or something to do in each frame, in one table: the frame walks
/// their steps, phase by phase from the top down, and a start makes them all as good as new.
/// </summary>
internal static class Systems
{
    private static readonly Type[] s_phases
        = [typeof(InputPhase), typeof(PhysicsPhase), typeof(PreUpdatePhase), typeof(UpdatePhase), typeof(LateUpdatePhase), typeof(DrawPhase), typeof(EndPhase)];

    private static readonly Row[] s_all =
    [
        new(typeof(Clock), Reset: Clock.Reset),
        new(typeof(FrameWatch), Reset: static () => FrameWatch.IsMeasuring = false),
        new(typeof(GamePause), Reset: GamePause.Reset),
        new(typeof(Device.DeviceFacts), Reset: Device.DeviceFacts.Reset),
        new(typeof(Device.Display), Reset: Device.Display.Reset),
        new(typeof(Device.Pen), Reset: Device.Pen.Reset),
        new(typeof(Device.ScreenControl), Reset: Device.ScreenControl.Reset),
        new(typeof(Assets.ContentFiles), Reset: Assets.ContentFiles.Reset),
        new(typeof(Assets.Resources), Reset: Assets.Resources.Clear),
        new(typeof(Scenes), Reset: Scenes.Reset),
        new(typeof(Screen.Pages.Gizmos), Reset: Screen.Pages.Gizmos.Begin),

        new(typeof(Device.Window), typeof(InputPhase), static () => Device.Window.TakeEvents()),
        new(typeof(Device.Input), typeof(InputPhase), Device.Input.Update, Device.Input.Reset),

        new(typeof(Physics.PhysicsWorld), typeof(PhysicsPhase), Physics.PhysicsWorld.Update, Physics.PhysicsWorld.Reset),

        new(typeof(Remoteness), typeof(UpdatePhase), Remoteness.Update, Remoteness.Reset),
        new(typeof(Assets.ContentWatch), typeof(UpdatePhase), Assets.ContentWatch.Update, Assets.ContentWatch.Reset),
        new(typeof(Assets.Loading), typeof(UpdatePhase), Assets.Loading.Update, Assets.Loading.Reset),
        new(typeof(SceneComponent), typeof(UpdatePhase), Lifecycle.RunFrames, Lifecycle.Reset),
        new(typeof(Routine), typeof(UpdatePhase), static () => Routine.RunAll(endOfFrame: false), Routine.Reset),
        new(typeof(Paths.PathWorld), typeof(UpdatePhase), Paths.PathWorld.Update, Paths.PathWorld.Reset),
        new(typeof(Motion.Tweens), typeof(UpdatePhase), Motion.Tweens.Update, Motion.Tweens.Reset),
        new(typeof(Motion.TimelinePlayer), typeof(UpdatePhase), Motion.TimelinePlayer.UpdateAll, Motion.TimelinePlayer.Reset),
        new(typeof(Motion.Animator), typeof(UpdatePhase), Motion.Animator.UpdateAll, Motion.Animator.Reset),

        new(typeof(SceneComponent), typeof(LateUpdatePhase), Lifecycle.LateFrames.Run),
        new(typeof(Drawing.VirtualCamera), typeof(LateUpdatePhase), Drawing.VirtualCamera.UpdateAll, Drawing.VirtualCamera.Reset),

        new(typeof(Screen.Canvas), typeof(DrawPhase), Screen.Canvas.UpdateAll, Screen.Canvas.Reset),
        new(typeof(Drawing.Picture), typeof(DrawPhase), Drawing.Picture.Draw, Drawing.Picture.Reset),
        new(typeof(Sound.Mixer), typeof(DrawPhase), Sound.Mixer.Update, Sound.Mixer.Reset),

        new(typeof(Routine), typeof(EndPhase), static () => Routine.RunAll(endOfFrame: true)),
        new(typeof(SceneObject), typeof(EndPhase), Lifecycle.EndDoomed),
        new(typeof(Device.Preferences), typeof(EndPhase), Device.Preferences.Update, Device.Preferences.Reset),
        new(typeof(Device.Saves), typeof(EndPhase), Device.Saves.Update, Device.Saves.Reset),
        new(typeof(Assets.Loading), typeof(EndPhase), Assets.Loading.UseRest),
    ];

    private sealed record Row(Type Type, Type? Phase = null, Action? Step = null, Action? Reset = null);

    /// <summary>The engine's own frame.</summary>
    public static IReadOnlyList<FrameStep> Phases { get; }
        = [.. s_phases.Select(static phase => new FrameStep(phase, null, [.. s_all.Where(row => row.Phase == phase).Select(static row => new FrameStep(row.Type, row.Step))]))];

    /// <summary>The engine's state is static, as the game's is: a fresh start in the same process begins from nothing.</summary>
    public static void Reset()
    {
        foreach (var row in s_all)
        {
            row.Reset?.Invoke();
        }
    }
}
