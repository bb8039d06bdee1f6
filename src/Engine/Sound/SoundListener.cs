using System.Collections.Generic;
using Engine.Objects;

namespace Engine.Sound;

/// <summary>Hears the sounds of the world for the player. Of several, the one switched on last does.</summary>
public sealed class SoundListener : SceneComponent
{
    private static readonly List<SoundListener> s_enabled = [];

    /// <summary>Of everything there is to hear.</summary>
    public static float MasterVolume { get; set; } = 1;

    /// <summary>Holds every source that does not ignore it, each where it is.</summary>
    public static bool IsPaused
    {
        get;
        set
        {
            if (field != value)
            {
                // Those far away have to stand still as well, and a minimized game has no more frames.
                Mixer.WakeUpAll();
                field = value;
            }
        }
    }

    [AliveOrNull]
    public static SoundListener? Current => s_enabled.Count > 0 ? s_enabled[^1] : null;

    internal static void Reset()
    {
        s_enabled.Clear();
        MasterVolume = 1;
        IsPaused = false;
    }

    protected internal override void OnEnabled() => s_enabled.Add(this);

    protected internal override void OnDisabled() => s_enabled.Remove(this);
}
