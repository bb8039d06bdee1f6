using System;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Objects;
using ZARQ.Utilities;

namespace ZARQ.Characters;

/// <summary>Gives some renderers copies of their materials for a while, which may then be changed.</summary>
public class BaseMaterialFX : SceneComponent, IDisposable
{
    public List<Renderer> RenderersToEffect = [];

    /// <summary>Seconds.</summary>
    public float Duration;

    private readonly List<Material> m_OriginalMaterials = [];
    private readonly ManualUpdateTimer m_Timer = new(0);

    /// <summary>One copy for each renderer, while the effect lasts.</summary>
    protected List<Material> DuplicatedMaterials { get; } = [];

    protected bool IsRunning { get; private set; }

    public virtual void Initialize()
    {
        m_Timer.OnDone = OnFXDone;
        m_Timer.IsHandlingPauseManager = true;
    }

    public virtual void Dispose()
    {
        IsRunning = false;
        RevertMaterials();
        m_Timer.OnDone = null;
        m_Timer.Stop();
    }

    public virtual void UpdateFX(float deltaTime)
    {
        if (IsRunning)
        {
            m_Timer.UpdateTimer(deltaTime);
        }
    }

    /// <summary>Played again meanwhile it only lasts longer.</summary>
    public virtual void PlayFX()
    {
        m_Timer.Start(Duration);
        if (IsRunning)
        {
            return;
        }
        IsRunning = true;
        DuplicatedMaterials.Clear();
        m_OriginalMaterials.Clear();
        foreach (var renderer in RenderersToEffect)
        {
            var copy = renderer.SharedMaterials[0].Copy();
            DuplicatedMaterials.Add(copy);
            m_OriginalMaterials.Add(renderer.SharedMaterials[0]);
            renderer.SharedMaterials[0] = copy;
        }
    }

    protected virtual void OnFXDone()
    {
        IsRunning = false;
        RevertMaterials();
    }

    protected virtual void RevertMaterials()
    {
        for (var i = 0; i < DuplicatedMaterials.Count; i++)
        {
            if (Alive(RenderersToEffect[i]))
            {
                RenderersToEffect[i].SharedMaterials[0] = m_OriginalMaterials[i];
            }
            Destroy(DuplicatedMaterials[i]);
        }
        DuplicatedMaterials.Clear();
        m_OriginalMaterials.Clear();
    }
}
