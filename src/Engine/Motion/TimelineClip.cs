namespace Engine.Motion;

/// <summary>The base of clips on a track. Each player has its own behaviour for a clip.</summary>
public abstract class TimelineClip
{
    /// <summary>When it starts, in seconds.</summary>
    public float At;

    /// <summary>How long it lasts, in seconds.</summary>
    public float Duration;

    /// <summary>Seconds until it has its full weight.</summary>
    public float BlendIn;

    /// <summary>Seconds before its end in which it loses it again.</summary>
    public float BlendOut;

    /// <summary>Creates the behaviour that plays the clip; null if the track does everything.</summary>
    protected internal virtual TimelineBehaviour? CreateBehaviour(TimelinePlayer player) => null;

    /// <summary>The last moment counts only where the whole timeline ends with it: there it is held.</summary>
    internal bool IsOnAt(double time, double wholeDuration)
        => time >= At && Duration > 0 && (time < At + Duration || (time >= wholeDuration && At + Duration >= wholeDuration - 1e-4));

    internal float WeightAt(float time)
    {
        var weight = BlendIn > 0 && time < BlendIn ? time / BlendIn : 1;
        var left = Duration - time;
        return BlendOut > 0 && left < BlendOut ? weight * left / BlendOut : weight;
    }
}
