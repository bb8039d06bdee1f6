using System;
using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Hardware;

namespace ZARQ.UI.Fitting;

/// <summary>The size of an object on screens of some shapes.</summary>
[Serializable]
public sealed class ScaleByScreenRatioData
{
    /// <summary>The name of this entry in the content.</summary>
    public string m_Name = "";

    public List<DeviceInfo.eScreenRatio> m_ScreenRatios = [];
    public bool m_UseThreeVectorScale;

    /// <summary>Multiplies only width and height.</summary>
    public float m_ScaleRatio = 1;

    public Vector3 m_ThreeVectorScaleRatio = Vector3.One;
    public Vector3 m_LocalOffset;
}

/// <summary>Scales and moves something once, by the shape of the screen.</summary>
public class ScaleByScreenRatio : SceneComponent
{
    /// <summary>Set when the object is created; otherwise in its first frame.</summary>
    [Authored]
    protected bool m_ApplyOnCreate = true;

    [Authored]
    protected ScaleByScreenRatioData[] m_ScreenRatioData = [];

    protected override void OnCreated()
    {
        if (m_ApplyOnCreate)
        {
            UpdateScaleWithAspectRatio();
        }
    }

    protected override void OnFirstFrame()
    {
        if (!m_ApplyOnCreate)
        {
            UpdateScaleWithAspectRatio();
        }
    }

    protected virtual void UpdateScaleWithAspectRatio()
    {
        var ratio = DeviceInfo.ScreenRatio;
        if (Array.Find(m_ScreenRatioData, data => data.m_ScreenRatios.Contains(ratio)) is { } found)
        {
            Transform.LocalScale = Vector3.Scale(Transform.LocalScale, found.m_UseThreeVectorScale ? found.m_ThreeVectorScaleRatio : new Vector3(found.m_ScaleRatio, found.m_ScaleRatio, 1));
            Transform.LocalPosition += found.m_LocalOffset;
        }
    }
}
