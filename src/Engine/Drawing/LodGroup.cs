using System;
using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;

namespace Engine.Drawing;

/// <summary>The renderers of one level of detail, and how much of the picture's height the object must fill for it.</summary>
public sealed class LodLevel
{
    public float ScreenHeight;
    public List<Renderer> Renderers = [];
}

/// <summary>Shows fewer triangles of what is far away.</summary>
public sealed class LodGroup : SceneComponent
{
    private static readonly List<LodGroup> s_all = [];

    /// <summary>From near to far. Below the last one's height nothing is shown.</summary>
    [Authored]
    public List<LodLevel> Levels { get; set; } = [];

    /// <summary>How tall the object is, for measuring.</summary>
    [Authored]
    public float Size { get; set; } = 2;

    /// <summary>Above 1 keeps more detail, below it less; weak machines lower it.</summary>
    public static float Bias { get; set; } = 1;

    /// <summary>The one that is shown; as many as there are levels when none is.</summary>
    public int CurrentLevel { get; private set; }

    internal static void UpdateAll(Camera camera)
    {
        for (var i = 0; i < s_all.Count; i++)
        {
            s_all[i].Choose(camera);
        }
    }

    internal static void Reset() => s_all.Clear();

    protected internal override void OnEnabled() => s_all.Add(this);

    protected internal override void OnDisabled()
    {
        s_all.Remove(this);
        // Nobody chooses any more, so all are shown.
        Hide(false);
    }

    private void Choose(Camera camera)
    {
        var distance = MathF.Max(Vector3.Distance(camera.Transform.Position, Transform.Position), 0.01f);
        var whole = camera.IsOrthographic ? 2 * camera.OrthographicSize : 2 * distance * MathF.Tan(camera.FieldOfView * Maths.RadiansPerDegree / 2);
        var height = Size * Transform.LossyScale.Y / whole * Bias;
        CurrentLevel = 0;
        while (CurrentLevel < Levels.Count && height < Levels[CurrentLevel].ScreenHeight)
        {
            CurrentLevel++;
        }
        // A renderer may stand in several levels.
        Hide(true);
        if (CurrentLevel < Levels.Count)
        {
            Hide(Levels[CurrentLevel], false);
        }
    }

    private void Hide(bool isHidden)
    {
        foreach (var level in Levels)
        {
            Hide(level, isHidden);
        }
    }

    private static void Hide(LodLevel level, bool isHidden)
    {
        foreach (var renderer in level.Renderers)
        {
            if (Alive(renderer))
            {
                renderer.IsHiddenByDetail = isHidden;
            }
        }
    }
}
