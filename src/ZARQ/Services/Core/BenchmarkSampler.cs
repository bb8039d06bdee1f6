using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.Services.Core;

/// <summary>Lets a pup run past a camera behind a cover and counts how long the frames take.</summary>
public sealed class BenchmarkSampler : SceneComponent
{
    [Authored, Needed]
    private Camera m_Camera;

    [Authored]
    private SceneObject m_LoadingScreen;

    [Authored]
    private int m_FramesToSample = 60;

    [Authored]
    private float m_ThresholdFramerate = 25;

    [Authored, Needed]
    private Transform m_Dorvo;

    [Authored, Needed]
    private Transform m_Start;

    [Authored, Needed]
    private Transform m_End;

    private List<float> m_FrameTimes;
    private bool _isBenchmarkDone;
    private Action<bool> m_OnBenchmarkComplete;

    public void StartBenchmark(Action<bool> onComplete)
    {
        m_OnBenchmarkComplete = onComplete;
        _isBenchmarkDone = false;
        SetSampling(true);
        m_Dorvo.Position = m_Start.Position;
        m_FrameTimes = [];
    }

    public void UpdateBenchmark(float deltaTime)
    {
        if (m_FrameTimes is null || _isBenchmarkDone)
        {
            return;
        }
        m_FrameTimes.Add(deltaTime);
        m_Dorvo.Position = Vector3.Lerp(m_Start.Position, m_End.Position, Maths.Clamp01((float)m_FrameTimes.Count / m_FramesToSample));
        if (m_FrameTimes.Count >= m_FramesToSample)
        {
            _isBenchmarkDone = true;
            var isLowEnd = IsLowEnd();
            SetSampling(false);
            var complete = m_OnBenchmarkComplete;
            m_OnBenchmarkComplete = null;
            complete?.Invoke(isLowEnd);
        }
    }

    private void SetSampling(bool isOn)
    {
        m_Camera.ComponentEnabled = isOn;
        if (Alive(m_LoadingScreen))
        {
            m_LoadingScreen.SetActive(isOn);
        }
    }

    // The fastest and the slowest frame don't count.
    private bool IsLowEnd()
    {
        var framerate = 1 / m_FrameTimes.Order().Skip(1).SkipLast(1).Average();
        var isLowEnd = framerate < m_ThresholdFramerate;
        EngineLog.Info($"Average framerate {framerate}.  Is low end device:{isLowEnd}");
        m_FrameTimes = null;
        return isLowEnd;
    }
}
