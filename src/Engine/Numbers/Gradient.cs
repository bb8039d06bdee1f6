using System;
using System.Collections.Generic;

namespace Engine.Numbers;

/// <summary>One colour of a <see cref="Gradient"/> and where it stands, 0 to 1.</summary>
public struct GradientKey
{
    public float Time;
    public Color Color;

    public GradientKey(float time, Color color)
    {
        Time = time;
        Color = color;
    }
}

/// <summary>A colour, see-through part included, that changes from 0 to 1.</summary>
public sealed class Gradient : IValueCopy
{
    private readonly List<GradientKey> _keys = [];

    public Gradient(params GradientKey[] keys) => SetKeys(keys);

    public IReadOnlyList<GradientKey> Keys => _keys;

    /// <summary>Jumps from key to key instead of blending.</summary>
    public bool IsStepped { get; set; }

    public void SetKeys(IEnumerable<GradientKey> keys)
    {
        var sorted = new List<GradientKey>(keys);
        sorted.Sort((a, b) => a.Time.CompareTo(b.Time));
        _keys.Clear();
        _keys.AddRange(sorted);
    }

    /// <summary>White where there are no keys.</summary>
    public Color Evaluate(float time)
    {
        if (_keys.Count == 0)
        {
            return Color.White;
        }
        var next = 0;
        while (next < _keys.Count && _keys[next].Time <= time)
        {
            next++;
        }
        if (next == 0 || next == _keys.Count || IsStepped)
        {
            return _keys[Math.Clamp(IsStepped ? next - 1 : next, 0, _keys.Count - 1)].Color;
        }
        GradientKey a = _keys[next - 1], b = _keys[next];
        return Color.Lerp(a.Color, b.Color, (time - a.Time) / (b.Time - a.Time));
    }

    public object Copy() => new Gradient([.. _keys]) { IsStepped = IsStepped };
}
