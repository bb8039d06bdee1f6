using System;
using System.Collections.Generic;

namespace Engine.Numbers;

/// <summary>One point of a <see cref="Curve"/>: a value at a time, and how steeply the curve comes in and leaves.</summary>
public struct CurveKey
{
    public float Time;
    public float Value;
    public float InSlope;
    public float OutSlope;

    public CurveKey(float time, float value, float inSlope = 0, float outSlope = 0)
    {
        Time = time;
        Value = value;
        InSlope = inSlope;
        OutSlope = outSlope;
    }
}

/// <summary>The values of a curve before its first and after its last key.</summary>
public enum CurveEnds
{
    Hold,
    Loop,
    PingPong,
}

/// <summary>A value over time, drawn through keys. Content draws them; nothing in a frame makes new ones.</summary>
public sealed class Curve : IValueCopy
{
    private readonly List<CurveKey> _keys = [];

    public Curve(params CurveKey[] keys)
    {
        foreach (var key in keys)
        {
            AddKey(key);
        }
    }

    public CurveEnds Before { get; set; }
    public CurveEnds After { get; set; }
    public IReadOnlyList<CurveKey> Keys => _keys;

    /// <summary>The time of the last key.</summary>
    public float Duration => _keys.Count == 0 ? 0 : _keys[^1].Time;

    public static Curve Constant(float value) => new(new CurveKey(0, value));

    public static Curve Linear(float startTime, float startValue, float endTime, float endValue)
    {
        var slope = endTime == startTime ? 0 : (endValue - startValue) / (endTime - startTime);
        return new Curve(new CurveKey(startTime, startValue, slope, slope), new CurveKey(endTime, endValue, slope, slope));
    }

    /// <summary>Leaves and arrives softly.</summary>
    public static Curve EaseInOut(float startTime, float startValue, float endTime, float endValue)
        => new(new CurveKey(startTime, startValue), new CurveKey(endTime, endValue));

    /// <summary>Keeps the keys in order of time and returns the place of the new one.</summary>
    public int AddKey(CurveKey key)
    {
        var index = _keys.Count;
        while (index > 0 && _keys[index - 1].Time > key.Time)
        {
            index--;
        }
        _keys.Insert(index, key);
        return index;
    }

    public void RemoveKey(int index) => _keys.RemoveAt(index);

    public float Evaluate(float time)
    {
        if (_keys.Count == 0)
        {
            return 0;
        }
        float start = _keys[0].Time, length = _keys[^1].Time - start;
        if (time < start)
        {
            time = Wrap(time, start, length, Before);
        }
        else if (time > start + length)
        {
            time = Wrap(time, start, length, After);
        }

        var next = 0;
        while (next < _keys.Count && _keys[next].Time <= time)
        {
            next++;
        }
        if (next == 0 || next == _keys.Count)
        {
            return _keys[Math.Min(next, _keys.Count - 1)].Value;
        }

        CurveKey a = _keys[next - 1], b = _keys[next];
        if (float.IsInfinity(a.OutSlope) || float.IsInfinity(b.InSlope))
        {
            return a.Value;
        }
        var span = b.Time - a.Time;
        float t = (time - a.Time) / span, t2 = t * t, t3 = t2 * t;
        return (2 * t3 - 3 * t2 + 1) * a.Value + (t3 - 2 * t2 + t) * span * a.OutSlope
            + (3 * t2 - 2 * t3) * b.Value + (t3 - t2) * span * b.InSlope;
    }

    public object Copy() => new Curve([.. _keys]) { Before = Before, After = After };

    private static float Wrap(float time, float start, float length, CurveEnds ends) => ends switch
    {
        _ when length <= 0 => start,
        CurveEnds.Loop => start + Maths.Repeat(time - start, length),
        CurveEnds.PingPong => start + Maths.PingPong(time - start, length),
        _ => Math.Clamp(time, start, start + length),
    };
}
