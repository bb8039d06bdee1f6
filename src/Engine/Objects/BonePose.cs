using Engine.Numbers;

namespace Engine.Objects;

/// <summary>The place of a bone in its parent's space.</summary>
internal struct BonePose
{
    public Vector3 Position;
    public Quaternion Rotation;
    public Vector3 Scale;

    public static BonePose Of(Transform bone) => new() { Position = bone.LocalPosition, Rotation = bone.LocalRotation, Scale = bone.LocalScale };
}

/// <summary>The pose of a bone before any clip has moved it.</summary>
internal sealed class BoneRest(BonePose pose)
{
    public readonly BonePose Pose = pose;
}
