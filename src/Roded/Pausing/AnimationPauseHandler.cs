using System.Collections.Generic;
using Engine.Frame;
using Engine.Motion;
using Engine.Objects;

namespace Roded.Pausing;

/// <summary>Holds every clip that plays when the game pauses, and lets it go on afterwards.</summary>
public static class AnimationPauseHandler
{
    private static readonly List<ClipPlayer> s_animations = [];

    [StartHook(StartMoment.BeforeFirstScene)]
    private static void Start()
    {
        s_animations.Clear();
        PauseManager.Paused += OnPaused;
        PauseManager.Resumed += OnResumed;
    }

    private static void OnPaused()
    {
        foreach (var animation in Scenes.FindComponents<ClipPlayer>())
        {
            if (animation.ComponentEnabled && animation.IsPlaying)
            {
                animation.ComponentEnabled = false;
                s_animations.Add(animation);
            }
        }
    }

    private static void OnResumed()
    {
        foreach (var animation in s_animations)
        {
            if (Alive(animation))
            {
                animation.ComponentEnabled = true;
            }
        }
        s_animations.Clear();
    }
}
