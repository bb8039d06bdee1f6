using Engine.Objects;

namespace Engine.Drawing;

/// <summary>Recorded movement of named bones and objects below a root, from a model file or a text of poses.</summary>
public sealed class AnimationClip : EngineObject
{
    public string Name { get; set; } = "";

    /// <summary>In seconds.</summary>
    public float Length { get; set; }

    public bool IsLooping { get; set; }

    /// <summary>Puts everything the clip moves where it is at a time; a weight below 1 mixes with where it is.</summary>
    public void Apply(Transform root, float time, float weight = 1)
    {
    }
}
