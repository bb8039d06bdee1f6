using System;
using System.Collections;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using System.Reflection;
using Engine.Content;
using Engine.Drawing;
using Engine.Motion;
using Engine.Objects;
using Engine.Physics;
using Roded.Types;
using ZARQ.Touches;
using ZARQ.Utilities;
using ZARQ.WorldObjects;
using ZARQ.Zones;

namespace ContentTool;

/// <summary>Finds mistakes in things that can be read without an error: names that mean nothing, things that forget, cameras that stay on.</summary>
internal static class ThingMistakes
{
    private const BindingFlags OwnMembers = BindingFlags.Public | BindingFlags.Static | BindingFlags.FlattenHierarchy;

    /// <param name="isPlaced">Whether the thing stands in the town as it is, so that nobody else gives it an id any more.</param>
    public static void Find(string file, SceneObject root, bool isPlaced, Mistakes problems)
    {
        foreach (var component in root.GetComponentsInChildren<SceneComponent>(true))
        {
            foreach (var (field, mistake) in FindWrongWords(component).Concat(FindWrongStates(component)).Concat(FindWrongTimes(component)))
            {
                problems.Add($"{file}: {component.SceneObject.Name}#{component.GetType().Name}: {field}: {mistake}");
            }
        }
        foreach (var thing in root.GetComponentsInChildren<WorldObject>(true))
        {
            var parts = WorldObject.FindParts<SceneComponent>(thing.SceneObject).ToArray();
            if (parts.OfType<SaveStateBehaviour>().Any() && !parts.OfType<SaveStateController>().Any())
            {
                problems.Add($"{file}: {thing.SceneObject.Name}#SaveStateBehaviour: \"SaveStateBehaviour\" saves nothing without a SaveStateController");
            }
            if (isPlaced && thing.SceneObject.StableId.Length == 0 && parts.OfType<SaveStateController>().Any())
            {
                problems.Add($"{file}: {thing.SceneObject.Name}#SaveStateController: \"SaveStateController\" saves nothing without an id where this is placed");
            }
            if (FindUntold(parts) is { } untold)
            {
                problems.Add($"{file}: {thing.SceneObject.Name}: {untold}");
            }
            foreach (var zone in FindCamerasLeftOn(parts))
            {
                problems.Add($"{file}: {thing.SceneObject.Name}: the camera \"{zone}\" is switched on, but never off again");
            }
        }
    }

    /// <summary>Finds things of the town that no finger can touch. Only for things as they stand there, as a template may still get a model.</summary>
    public static void FindUntouchable(string file, SceneObject root, Mistakes problems)
    {
        foreach (var thing in root.GetComponentsInChildren<WorldObject>(true))
        {
            var parts = WorldObject.FindParts<SceneComponent>(thing.SceneObject).ToArray();
            if (parts.Any(static part => part is NavigateToNearestPointBehaviour or WorldObjectTouchableBehavior) && !parts.Any(static part => part is MeshRenderer or BoxCollider or AuxiliaryTouchable))
            {
                problems.Add($"{file}: {thing.SceneObject.Name}: it waits to be touched, but has nothing to touch: give it a model of its own, or say where with \"touch\"");
            }
        }
    }

    // Where a text names a member of a class, only the names of that class are right.
    private static IEnumerable<(string, string)> FindWrongWords(SceneComponent component)
    {
        foreach (var member in AuthoredType.Of(component.GetType()).Members)
        {
            if (member.Info.GetCustomAttribute<TypeSafeEnumAttribute>()?.Type is not { } type)
            {
                continue;
            }
            var words = member.Get(component) switch
            {
                string word => [word],
                IEnumerable all => all.OfType<string>(),
                _ => [],
            };
            foreach (var word in words.Where(word => word.Length > 0 && type.GetField(word, OwnMembers) is null))
            {
                yield return (member.ContentName, $"{type.Name} has no \"{word}\"" + Spelling.Suggest(word, type.GetFields(OwnMembers).Select(static field => field.Name)));
            }
        }
    }

    private static IEnumerable<(string, string)> FindWrongTimes(SceneComponent component)
        => AuthoredType.Of(component.GetType()).Members.Where(member => member.ContentName.EndsWith("Duration", StringComparison.Ordinal) && member.Get(component) is < 0f)
            .Select(member => (member.ContentName, string.Create(CultureInfo.InvariantCulture, $"\"{member.Get(component)}\" seconds never pass")));

    private static IEnumerable<(string, string)> FindWrongStates(SceneComponent component)
    {
        if (component is OtherWorldObjectStateBehaviour { NextStateId.Length: > 0, OtherWorldObject: { } other } behaviour)
        {
            // States get their names only in the game, so they are asked for them here.
            var states = WorldObject.FindParts<WorldObjectState>(other.SceneObject).Select(static state => AuthoredType.Of(state.GetType()).PartName!.Get(state)?.ToString() ?? "").ToArray();
            if (!states.Contains(behaviour.NextStateId))
            {
                yield return ("NextStateIDOverride", $"{other.SceneObject.Name} has no state \"{behaviour.NextStateId}\"" + Spelling.Suggest(behaviour.NextStateId, states));
            }
        }
    }

    private static string? FindUntold(SceneComponent[] parts)
    {
        // Rewards of missions and of things that are found once are told elsewhere.
        var paid = parts.OfType<TreatPayoffBehaviour>().Select(static payoff => payoff.RewardValueType)
            .FirstOrDefault(static type => type is not (eRewardValueType.NPC_MISSION or eRewardValueType.HERO_MISSION or eRewardValueType.SERIALIZED), eRewardValueType.NONE);
        return paid == eRewardValueType.NONE ? null
            : !parts.Any(static part => part is WorldObjectData { ActivityType: not WorldObjectData.eActivityType.NONE }) ? $"it pays \"{paid}\", but telemetry can't say what it is without an ActivityType"
            : !parts.Any(EndsActivity) ? $"it pays \"{paid}\", but telemetry never hears of it, as no state says isDone"
            : null;
    }

    private static bool EndsActivity(SceneComponent part)
        => part.GetType().IsDefined(typeof(EndsActivityAttribute), inherit: true)
            || part is SandboxActivityGameEventBehaviour { ActivityStatus: SandboxActivityGameEvent.eSandboxActivityStatus.ENDED, CompleteDetail: SandboxActivityGameEvent.eCompleteDetail.TREATS };

    private static IEnumerable<string> FindCamerasLeftOn(SceneComponent[] parts)
    {
        var calls = parts.OfType<TimelinePlayer>().Where(static player => Alive(player.Asset))
            .SelectMany(static player => player.Asset!.Tracks.OfType<CallTrack>().SelectMany(
                track => track.Calls.Where(static call => call.Method == nameof(CameraZone.SetEnabled)),
                (track, call) => (Zone: player.GetBinding(track), IsOn: call.With is true)));
        return calls.GroupBy(static call => call.Zone)
            .Where(static zone => Alive(zone.Key) && zone.Any(static call => call.IsOn) && zone.All(static call => call.IsOn))
            .Select(static zone => zone.Key is SceneObject thing ? thing.Name : ((SceneComponent)zone.Key!).SceneObject.Name);
    }
}
