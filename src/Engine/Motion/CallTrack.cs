using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Objects;

namespace Engine.Motion;

/// <summary>A call at a moment of a timeline.</summary>
public sealed class TimelineCall
{
    /// <summary>In seconds.</summary>
    public float At;

    /// <summary>The name of a method, public or not, with no argument or one, or of a property to set.</summary>
    public string Method = "";

    /// <summary>A text, a number, true or false for it, or nothing.</summary>
    public object? With;
}

/// <summary>Calls methods of a thing by name: of all its components, or only of the one that the track is bound to.</summary>
public sealed class CallTrack : TimelineTrack
{
    public List<TimelineCall> Calls = [];

    public override float End
    {
        get
        {
            var end = 0f;
            foreach (var call in Calls)
            {
                end = Math.Max(end, call.At);
            }
            return end;
        }
    }

    internal override IEnumerable<string> FindMistakes(TimelinePlayer player)
        => base.FindMistakes(player).Concat(Calls.Select(call => Messages.FindMistake(player.GetBinding(this), call.Method)).OfType<string>());

    internal void Make(TimelineCall call, TimelinePlayer player)
    {
        var isHeard = player.GetBinding(this) switch
        {
            SceneObject thing => thing.SendMessage(call.Method, call.With),
            Transform transform => transform.SceneObject.SendMessage(call.Method, call.With),
            SceneComponent component => Messages.Send(component, call.Method, call.With),
            _ => false,
        };
        if (!isHeard)
        {
            EngineLog.Warning($"Nobody hears \"{call.Method}\" of the timeline's track \"{Name}\".", player);
        }
    }
}
