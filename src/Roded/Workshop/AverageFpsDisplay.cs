using System;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;

namespace Roded.Workshop;

/// <summary>How many frames a second there were over the last of them.</summary>
public sealed class AverageFpsDisplay
{
    private readonly Queue<float> _fpsValuesOverTime = new();

    public string Text => _fpsValuesOverTime.Count == 0 ? "" : MathF.Round(_fpsValuesOverTime.Average(), 3).ToString(CultureInfo.InvariantCulture);

    public void Add(float frameSeconds)
    {
        if (frameSeconds <= 0)
        {
            return;
        }
        _fpsValuesOverTime.Enqueue(1 / frameSeconds);
        while (_fpsValuesOverTime.Count > 0 && _fpsValuesOverTime.Count >= Statistics.SamplingSize)
        {
            _fpsValuesOverTime.Dequeue();
        }
    }
}
