using System;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;

namespace Engine.Motion.States;

/// <summary>
/// Mixes clips into one pose of the bones below a root: the clips of a layer first, then layer over layer. The result is
/// written to the bones at the end. A bone that no clip moves any more goes back to its rest pose once.
/// </summary>
internal sealed class Pose(Transform root)
{
    private readonly Dictionary<string, (Transform Bone, Transform Parent)> _byName = [];

    // Only those that somebody wants to move: below a stage may stand a whole place.
    private readonly Dictionary<string, int> _places = [];
    private readonly Dictionary<ClipFrames, int[]> _maps = [];
    private Bone[] _bones = [];
    private int _count;
    private bool _isStale;

    private struct Bone
    {
        public Transform Transform;
        public Transform Parent;
        public bool HasRest;
        public BonePose Rest;

        // The layer being mixed: sums of all its clips, each times its weight.
        public BonePose Sum;
        public float PositionWeight;
        public float RotationWeight;
        public float ScaleWeight;

        // The result of all layers so far.
        public BonePose Mixed;
        public BoneParts Touched;
        public BoneParts TouchedBefore;
    }

    /// <summary>Some clip moves bones that there are not, or not yet.</summary>
    public bool LacksBones { get; private set; }

    /// <summary>Looks for the bones anew, after something below the root was added or exchanged.</summary>
    public void Forget()
    {
        _byName.Clear();
        _places.Clear();
        _maps.Clear();
        _bones = [];
        _count = 0;
        _isStale = LacksBones = false;
    }

    /// <summary>Shows a clip alone.</summary>
    public void Show(AnimationClip clip, float seconds)
    {
        Lay(clip, seconds, 1);
        Show();
    }

    /// <summary>Lays one clip over the layers before it.</summary>
    public void Lay(AnimationClip clip, float seconds, float weight)
    {
        Add(clip, clip.Length <= 0 ? 0 : clip.IsLooping ? Maths.Repeat(seconds / clip.Length, 1) : seconds / clip.Length, 1);
        EndLayer(weight);
    }

    /// <summary>Mixes a clip into the current layer.</summary>
    /// <param name="ratio">The moment in the clip, from 0 to 1.</param>
    /// <param name="weight">If the sum of a layer's weights is below 1, the layers before it show through.</param>
    public void Add(AnimationClip clip, float ratio, float weight)
    {
        if (weight <= 0)
        {
            return;
        }
        if (_isStale)
        {
            Forget();
        }
        var frames = ClipFrames.Of(clip);
        if (!_maps.TryGetValue(frames, out var map))
        {
            _maps[frames] = map = Map(frames);
        }
        var way = frames.Find(ratio, out var from, out var to);
        for (var i = 0; i < map.Length; i++)
        {
            if (map[i] < 0)
            {
                continue;
            }
            ref var bone = ref _bones[map[i]];
            ref readonly var a = ref from[i];
            ref readonly var b = ref to[i];
            var parts = frames.Parts[i];
            if ((parts & BoneParts.Rotation) != 0)
            {
                var left = 1 - way;
                var turn = new Quaternion(a.Rotation.X * left + b.Rotation.X * way, a.Rotation.Y * left + b.Rotation.Y * way,
                    a.Rotation.Z * left + b.Rotation.Z * way, a.Rotation.W * left + b.Rotation.W * way);
                turn = bone.Rest.Rotation * turn;
                // Two ways to write one turn must not cancel each other out.
                var share = Quaternion.Dot(bone.Sum.Rotation, turn) < 0 ? -weight : weight;
                bone.Sum.Rotation = new Quaternion(bone.Sum.Rotation.X + turn.X * share, bone.Sum.Rotation.Y + turn.Y * share,
                    bone.Sum.Rotation.Z + turn.Z * share, bone.Sum.Rotation.W + turn.W * share);
                bone.RotationWeight += weight;
            }
            if ((parts & BoneParts.Position) != 0)
            {
                var move = Vector3.LerpUnclamped(a.Position, b.Position, way);
                bone.Sum.Position += (bone.Rest.Position + move) * weight;
                bone.PositionWeight += weight;
            }
            if ((parts & BoneParts.Scale) != 0)
            {
                var size = Vector3.LerpUnclamped(a.Scale, b.Scale, way);
                bone.Sum.Scale += Vector3.Scale(bone.Rest.Scale, size) * weight;
                bone.ScaleWeight += weight;
            }
        }
    }

    /// <summary>Mixes the current layer over those before it.</summary>
    /// <param name="isAdditive">Adds the difference from the rest pose, instead of replacing the pose.</param>
    /// <param name="mask">The bones that the layer may move, or null for all; see <see cref="FindMask"/>.</param>
    public void EndLayer(float weight, bool isAdditive = false, HashSet<Transform>? mask = null)
    {
        for (var i = 0; i < _count; i++)
        {
            ref var bone = ref _bones[i];
            if (bone.PositionWeight + bone.RotationWeight + bone.ScaleWeight <= 0)
            {
                continue;
            }
            if (weight > 0 && (mask is null || mask.Contains(bone.Transform)))
            {
                Lay(ref bone, weight, isAdditive);
            }
            bone.Sum = default;
            bone.PositionWeight = bone.RotationWeight = bone.ScaleWeight = 0;
        }
    }

    /// <summary>Shows the pose on the bones and begins the next one.</summary>
    public void Show()
    {
        for (var i = 0; i < _count; i++)
        {
            ref var bone = ref _bones[i];
            var parts = bone.Touched | bone.TouchedBefore;
            if (parts != 0 && (bone.Transform.IsMissing || bone.Transform.ParentOrNull != bone.Parent))
            {
                // The bone was destroyed or moved to another parent. A new one may have its name.
                _isStale = true;
            }
            else if (parts != 0)
            {
                if ((parts & BoneParts.Position) != 0)
                {
                    bone.Transform.LocalPosition = bone.Mixed.Position;
                }
                if ((parts & BoneParts.Rotation) != 0)
                {
                    bone.Transform.LocalRotation = bone.Mixed.Rotation;
                }
                if ((parts & BoneParts.Scale) != 0)
                {
                    bone.Transform.LocalScale = bone.Mixed.Scale;
                }
            }
            bone.TouchedBefore = bone.Touched;
            bone.Touched = 0;
            bone.Mixed = bone.Rest;
        }
    }

    /// <summary>The named bones and all below them.</summary>
    public HashSet<Transform> FindMask(List<string> names)
    {
        var mask = new HashSet<Transform>();
        foreach (var name in names)
        {
            if (Find(name) is >= 0 and var index)
            {
                AddAll(_bones[index].Transform, mask);
            }
            else
            {
                EngineLog.Warning($"{root.SceneObject.Name} has no bone \"{name}\".", root);
            }
        }
        return mask;
    }

    private static void Lay(ref Bone bone, float weight, bool isAdditive)
    {
        if (bone.RotationWeight > 0)
        {
            var turn = bone.Sum.Rotation.Normalized;
            var share = MathF.Min(1, bone.RotationWeight) * weight;
            bone.Mixed.Rotation = isAdditive ? bone.Mixed.Rotation * Quaternion.Lerp(Quaternion.Identity, bone.Rest.Rotation.Inverse * turn, share)
                : share >= 1 ? turn : Quaternion.Lerp(bone.Mixed.Rotation, turn, share);
            bone.Touched |= BoneParts.Rotation;
        }
        if (bone.PositionWeight > 0)
        {
            var place = bone.Sum.Position / bone.PositionWeight;
            var share = MathF.Min(1, bone.PositionWeight) * weight;
            bone.Mixed.Position = isAdditive ? bone.Mixed.Position + (place - bone.Rest.Position) * share : Vector3.LerpUnclamped(bone.Mixed.Position, place, share);
            bone.Touched |= BoneParts.Position;
        }
        if (bone.ScaleWeight > 0)
        {
            var size = bone.Sum.Scale / bone.ScaleWeight;
            var share = MathF.Min(1, bone.ScaleWeight) * weight;
            bone.Mixed.Scale = isAdditive ? bone.Mixed.Scale + (size - bone.Rest.Scale) * share : Vector3.LerpUnclamped(bone.Mixed.Scale, size, share);
            bone.Touched |= BoneParts.Scale;
        }
    }

    private int[] Map(ClipFrames frames)
    {
        var map = new int[frames.Bones.Length];
        for (var i = 0; i < map.Length; i++)
        {
            map[i] = Find(frames.Bones[i]);
            LacksBones |= map[i] < 0;
            if (map[i] >= 0 && !_bones[map[i]].HasRest)
            {
                ref var bone = ref _bones[map[i]];
                bone.HasRest = true;
                bone.Transform.Rest ??= new BoneRest(BonePose.Of(bone.Transform));
                bone.Rest = bone.Mixed = bone.Transform.Rest.Pose;
            }
        }
        return map;
    }

    private int Find(string name)
    {
        if (_places.TryGetValue(name, out var place))
        {
            return place;
        }
        if (_byName.Count == 0)
        {
            List(root);
        }
        if (!_byName.TryGetValue(name, out var found))
        {
            return -1;
        }
        if (_count == _bones.Length)
        {
            Array.Resize(ref _bones, Math.Max(8, _count * 2));
        }
        _bones[_count] = new Bone { Transform = found.Bone, Parent = found.Parent };
        return _places[name] = _count++;
    }

    // In hierarchy order; of several with one name the first is meant.
    private void List(Transform parent)
    {
        foreach (var child in parent.ChildList)
        {
            _byName.TryAdd(child.SceneObject.Name, (child, parent));
            List(child);
        }
    }

    private static void AddAll(Transform bone, HashSet<Transform> into)
    {
        into.Add(bone);
        foreach (var child in bone.ChildList)
        {
            AddAll(child, into);
        }
    }
}
