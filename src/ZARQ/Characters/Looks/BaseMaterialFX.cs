using System;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Objects;

namespace ZARQ.Characters;

/// <summary>Changes the materials of some renderers for a while.</summary>
public class BaseMaterialFX : SceneComponent, IDisposable
{
    public List<Renderer> RenderersToEffect = [];

    /// <summary>Seconds.</summary>
    public float Duration;

    public virtual void Initialize()
    {
    }

    public virtual void Dispose()
    {
    }

    public virtual void UpdateFX(float deltaTime)
    {
    }

    /// <summary>Played again it goes on for longer.</summary>
    public virtual void PlayFX()
    {
    }

    protected virtual void OnFXDone()
    {
    }

    protected virtual void RevertMaterials()
    {
    }
}
