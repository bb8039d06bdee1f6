using System;
using System.Collections.Generic;

namespace Engine.Motion;

/// <summary>
/// A track of a timeline, which moves one object: the one that the player binds to the track's name, or else the one at a
/// path below the player.
/// </summary>
public abstract class TimelineTrack
{
    /// <summary>To bind it by, at run time or in a template.</summary>
    public string Name = "";

    /// <summary>The path when nothing is bound: "Lid/Handle", or "." for the player's own object. Empty takes the name.</summary>
    public string Target = "";

    /// <summary>The game binds it while it runs, so that the content check doesn't miss its thing.</summary>
    public bool IsBoundLater;

    /// <summary>When the last of it is over.</summary>
    public virtual float End
    {
        get
        {
            var end = 0f;
            for (var i = 0; i < AllClips.Count; i++)
            {
                end = Math.Max(end, AllClips[i].At + AllClips[i].Duration);
            }
            return end;
        }
    }

    public virtual IReadOnlyList<TimelineClip> AllClips => [];

    /// <summary>Names that lead nowhere when this player plays the track, for the content check.</summary>
    internal virtual IEnumerable<string> FindMistakes(TimelinePlayer player)
    {
        if (!IsBoundLater && !Alive(player.GetBinding(this)))
        {
            yield return $"finds no object \"{(Target.Length > 0 ? Target : Name)}\"";
        }
    }

    /// <summary>Creates a behaviour for the track itself, in addition to its clips; null if there is none.</summary>
    protected internal virtual TimelineBehaviour? CreateBehaviour(TimelinePlayer player) => null;
}

/// <summary>A track with clips of one kind.</summary>
public abstract class TimelineTrack<TClip> : TimelineTrack where TClip : TimelineClip
{
    public List<TClip> Clips = [];

    public override IReadOnlyList<TimelineClip> AllClips => Clips;
}

/// <summary>A track with clips of any kind.</summary>
public sealed class MixedTrack : TimelineTrack<TimelineClip>;
