using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Assets;
using Engine.Content;
using Engine.Motion;
using Engine.Objects;
using Engine.Sound;
using Roded.Audio;
using Roded.Audio.Voiceovers.Assets;
using ZARQ.WorldObjects;

namespace ContentTool;

/// <summary>
/// Finds lines that begin while another line of the same thing is still being said, and can neither wait nor break in, and those
/// that are to be said while treats fly: they are left out. States that end by a touch are followed no further.
/// </summary>
internal static class LostLines
{
    // In seconds after a payoff: treats fly from the pup to the meter.
    private const float TreatsSetOut = 1.2f;
    private const float TreatsArrive = 1.9f;

    public static void Find(string file, SceneObject root, Mistakes problems)
    {
        foreach (var thing in root.GetComponentsInChildren<WorldObject>(true))
        {
            var states = WorldObject.FindParts<WorldObjectState>(thing.SceneObject);
            for (var i = 0; i < states.Count; i++)
            {
                var acts = Follow(states, i);
                foreach (var (line, why) in FindTalkedOver(acts).Concat(FindInPayoff(acts)))
                {
                    problems.Add($"{file}: {thing.SceneObject.Name}: nobody hears \"{line.VoiceOverToPlay}\", {why}; let it be said later");
                }
            }
        }
    }

    // Of lines that are said in this state, each with the next one.
    private static IEnumerable<(ZonePlayVOBehavior Line, string Why)> FindTalkedOver(List<Act> acts)
    {
        for (var i = 0; i < acts.Count && acts[i].IsInFirst; i++)
        {
            if (acts[i].What is ZonePlayVOBehavior first && IsSaidEachTime(first) && VOController.GetVOResource(first.VoiceOverToPlay) is { } said
                && acts.Skip(i + 1).FirstOrDefault(static act => act.What is ZonePlayVOBehavior) is { What: ZonePlayVOBehavior second } next
                && VOController.GetVOResource(second.VoiceOverToPlay) is { IsQueueable: false, IsForced: false } lost && lost.Priority <= said.Priority
                && !Read<bool>(second, "skipPlayIfOtherVOPlaying") && next.At < acts[i].At + LengthOf(said))
            {
                yield return (second, FormattableString.Invariant($"as \"{first.VoiceOverToPlay}\" takes {acts[i].At + LengthOf(said) - next.At:0.0} s longer"));
            }
        }
    }

    private static IEnumerable<(ZonePlayVOBehavior Line, string Why)> FindInPayoff(List<Act> acts)
        => from payoff in acts
           where payoff is { IsInFirst: true, What: TreatPayoffBehaviour }
           from act in acts
           let line = act.What as ZonePlayVOBehavior
           where Alive(line) && act.At - payoff.At is >= TreatsSetOut and <= TreatsArrive && !Read<bool>(line, "PlayDuringItemPayoff")
           select (line, "as treats are flying just then");

    // Everything that a thing does by itself from the beginning of a state on, in its order. What it says when it goes back to an
    // earlier state was mostly said a moment ago.
    private static List<Act> Follow(List<WorldObjectState> states, int first)
    {
        var acts = new List<Act>();
        var begins = 0f;
        for (var (last, i) = (-1, first); i > last;)
        {
            var own = states[i].AllBehaviours.Where(Life.Alive).SelectMany(static behaviour => Unfold(behaviour, 0)).OrderBy(static act => act.At).ToArray();
            var end = Array.Find(own, static act => act.What is null or WorldObjectTriggerBehaviour);
            acts.AddRange(own.TakeWhile(act => act != end).Select(act => act with { At = begins + act.At, IsInFirst = i == first }));
            if (end is null)
            {
                break;
            }
            begins += end.At;
            (last, i) = (i, states.IndexOf(end.What is { } goes && Read<WorldObjectState>(goes, "NextStateOverride") is { } next ? next : (WorldObjectState)states[i].GetNextState()!));
        }
        return acts;
    }

    // What a behaviour does by itself, with its seconds. An act without a behaviour, or one that triggers, is the end of the state.
    private static IEnumerable<Act> Unfold(WorldObjectBehavior behaviour, float at) => behaviour switch
    {
        ZonePlayVOBehavior when Read<bool>(behaviour, "PlayOnActivateBehaviour") => [new(behaviour, at)],
        TimerBehaviour when Read<bool>(behaviour, "TriggerOnActivate") && Read<float>(behaviour, "TimerDuration") is var later
            => [.. Triggered(behaviour, "BehavioursToTriggerOnTimerDone", at + later), .. Read<bool>(behaviour, "ForceEndCurrentState") ? (Act[])[new(null, at + later)] : []],
        WorldObjectTriggerBehaviour when Read<bool>(behaviour, "TriggerOnActivate") => Trigger(behaviour, at),
        TreatPayoffBehaviour when Read<bool>(behaviour, "TriggerOnActivate") => [new(behaviour, at)],
        WorldObjectTimelineBehaviour { Timeline: { Wrap: not TimelineWrap.Loop, Asset: { } timeline } } when Read<bool>(behaviour, "TriggerOnActivate") && Read<bool>(behaviour, "EndStateOnTimelineDone")
            => [new(null, at + timeline.Duration)],
        _ => [],
    };

    private static IEnumerable<Act> Triggered(WorldObjectBehavior behaviour, string field, float at)
        => (Read<List<WorldObjectBehavior>>(behaviour, field) ?? []).Where(Life.Alive).SelectMany(triggered => triggered switch
        {
            ZonePlayVOBehavior or TreatPayoffBehaviour => [new(triggered, at)],
            WorldObjectTriggerBehaviour => Trigger(triggered, at),
            _ => (IEnumerable<Act>)[],
        });

    private static IEnumerable<Act> Trigger(WorldObjectBehavior behaviour, float at)
        => [.. Triggered(behaviour, "BehaviorsToTrigger", at), .. Read<bool>(behaviour, "EndStateOnTrigger") ? (Act[])[new(behaviour, at)] : []];

    private static bool IsSaidEachTime(ZonePlayVOBehavior line) => !Read<bool>(line, "PlayOncePerSession") && !Read<bool>(line, "PlayOncePerWorldReset") && Read<int>(line, "PlayEveryNumberOfAttempt") <= 1;

    // The longest recording in any language.
    private static float LengthOf(VoiceoverResource line)
        => line switch
        {
            VoiceoverSequence all => all.Voiceovers.Sum(static one => LengthOf(one)),
            RandomVoiceover random => random.Voiceovers.Max(static one => LengthOf(one)),
            _ => ContentFiles.All.Where(entry => entry.Path.StartsWith(AudioManager.DefaultVOPath, StringComparison.Ordinal) && entry.Path.EndsWith("/" + line.ResourceName, StringComparison.Ordinal))
                .Select(static entry => Resources.Load<SoundClip>(entry.Path)?.Length ?? 0).DefaultIfEmpty().Max(),
        };

    private static T? Read<T>(SceneComponent component, string field)
        => (T?)AuthoredType.Of(component.GetType()).Members.First(member => member.ContentName.TrimStart('_') == field).Get(component);

    private sealed record Act(WorldObjectBehavior? What, float At, bool IsInFirst = false);
}
