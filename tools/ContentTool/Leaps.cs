using System;
using System.Linq;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.EditorTools;
using ZARQ.WorldObjects;

namespace ContentTool;

/// <summary>
/// Finds timelines that begin and end as if a thing stood at 0, unturned and of size 1, while it doesn't: it leaps there when they play
/// for the first time, and stays. Others tip a thing over that should only sway, or leave something to be seen for good that was only to be seen for a while.
/// </summary>
internal static class Leaps
{
    // In metres, degrees and sizes.
    private const float Near = 0.03f;

    // In degrees: nobody leans so far by chance.
    private const float Askew = 30;

    // Nobody sees what is smaller in the end, or lies deeper in the ground.
    private const float Dot = 0.12f;
    private const float Below = -0.25f;

    private static readonly (string Word, Vector3 Usual, Func<TransformKey, Vector3?> In, Func<Transform, Vector3> Of)[] s_words =
    [
        ("move", Vector3.Zero, static key => key.Move, static part => part.LocalPosition),
        ("turn", Vector3.Zero, static key => key.Turn, static part => part.LocalRotation.Euler),
        ("size", Vector3.One, static key => key.Size, static part => part.LocalScale),
    ];

    public static void Find(string file, SceneObject root, Mistakes problems)
    {
        var moves = root.GetComponentsInChildren<WorldObject>(true).SelectMany(static thing => WorldObject.FindParts<TimelinePlayer>(thing.SceneObject)).Where(static player => Alive(player.Asset))
            .SelectMany(static player => player.Asset!.Tracks, static (player, track) => new Move(player, track, TimelinePlayer.As<Transform>(player.GetBinding(track)))).Where(static move => Alive(move.Moved)).ToArray();
        var hidden = root.GetComponentsInChildren<SetActiveBehaviour>(true).SelectMany(Texts.Known).ToHashSet();
        foreach (var same in moves.GroupBy(static move => move.Moved!))
        {
            if (same.FirstOrDefault(static move => move.TipsOver) is not null)
            {
                problems.Add($"{file}: {same.Key.SceneObject.Name}: turn: a timeline tips it forwards as far as it was turned round: of three numbers the middle one turns it round");
            }
            if (Footprint.IsSeen(same.Key.SceneObject))
            {
                FindLeaps(file, same.Key, [.. same.Where(move => !Array.Exists(moves, other => other.Player == move.Player && other.Track is ActivationTrack && same.Key.IsChildOf(other.Moved!)))], problems);
            }
            else if (same.Where(static move => move.Track is ActivationTrack).ToArray() is [var only] && only.StaysSeen && !hidden.Contains(same.Key.SceneObject) && !same.Any(static move => move.EndsOutOfSight))
            {
                problems.Add($"{file}: {same.Key.SceneObject.Name}: seen: \"{same.Key.SceneObject.Name}\" stays after its timeline, as it is seen until its very end: let it end sooner, or later if that is meant");
            }
        }
    }

    private static void FindLeaps(string file, Transform part, Move[] moves, Mistakes problems)
    {
        foreach (var (word, usual, read, own) in s_words)
        {
            var ways = moves.Select(static move => move.Track).OfType<TransformTrack>().Select(track => track.Keys.Select(read).OfType<Vector3>().ToArray()).Where(static way => way.Length > 0).ToArray();
            bool IsUsual(Vector3 value) => Vector3.Distance(value, usual) < Near;
            // Whoever has written another timeline may know where it stands, or bring it there on purpose, also once round.
            bool IsMeant(Vector3[] way) => Vector3.Distance(way[0], own(part)) < Near || !IsUsual(way[0]) && IsUsual(word == "turn" ? new Vector3(way[^1].X % 360, way[^1].Y % 360, way[^1].Z % 360) : way[^1]);
            if (!IsUsual(own(part)) && own(part).Length > Near && Array.Exists(ways, way => IsUsual(way[0]) && IsUsual(way[^1])) && !Array.Exists(ways, IsMeant))
            {
                problems.Add($"{file}: {part.SceneObject.Name}: {word}: a timeline begins and ends at {usual.X}, but the thing is at {own(part)}");
            }
        }
    }

    private sealed record Move(TimelinePlayer Player, TimelineTrack Track, Transform? Moved)
    {
        public bool StaysSeen => Player.Wrap == TimelineWrap.None && Track.AllClips.Count > 0 && MathF.Abs(Track.End - Player.Asset!.Duration) < 1e-3f;

        public bool TipsOver => Track is TransformTrack { Keys: var keys } && keys.Select(static key => key.Turn).OfType<Vector3>().ToArray() is var turns
            && turns.Zip(turns.Skip(1)).Any(static pair => MathF.Abs(pair.First.Y) > Askew && pair.First.X == 0 && pair.Second.X == pair.First.Y && pair.Second.Y == 0);

        public bool EndsOutOfSight => Track is TransformTrack { Keys: var keys }
            && (keys.FindLast(static key => key.Size is not null)?.Size is { X: < Dot } || keys.FindLast(static key => key.Move is not null)?.Move is { Y: < Below });
    }
}
