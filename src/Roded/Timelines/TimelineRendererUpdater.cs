using System.Collections.Generic;
using Engine.Drawing;
using Engine.Objects;
using Engine.Screen.Letters;
using Roded.Sprites;

namespace Roded.Timelines.AnimationHelpers;

/// <summary>When things to colour are looked for below; stored by these numbers.</summary>
public enum TimelineScaleTiming
{
    AtStart = 0,
    AtCreation = 1,
    None = 2,
}

/// <summary>Shows one number that a timeline moves on many sprites, renderers and texts at once.</summary>
public abstract class TimelineRendererUpdater : SceneComponent
{
    public TimelineScaleTiming FindTiming = TimelineScaleTiming.AtCreation;
    public List<RodedSprite> RodedSprites = [];
    public List<Renderer> AdditionnalRenderers = [];
    public List<WorldText> Texts = [];

    /// <summary>This component's own copies by the shared materials they were made of.</summary>
    public Dictionary<Material, Material> Materials = [];

    public void AddRodedSprite(RodedSprite sprite) => RodedSprites.Add(sprite);

    public void RemoveRodedSprite(RodedSprite sprite) => RodedSprites.Remove(sprite);

    public void ClearRodedSprites() => RodedSprites.Clear();

    /// <summary>Those that are switched off too.</summary>
    public void FindAllSpritesInChildren()
    {
    }

    /// <inheritdoc cref="FindAllSpritesInChildren"/>
    public void FindAllTextsInChildren()
    {
    }

    public void AddText(WorldText text)
    {
    }

    public void RemoveRenderer(WorldText text) => Texts.Remove(text);

    public void ClearTexts() => Texts.Clear();

    public void AddAdditionnalRenderer(Renderer renderer)
    {
    }

    public void RemoveAdditionnalRenderer(Renderer renderer) => AdditionnalRenderers.Remove(renderer);

    public void ClearAdditionnalRenderers() => AdditionnalRenderers.Clear();

    /// <summary>This component's copy of a material; a copy gives itself.</summary>
    public Material GetSharedMaterial(Material material) => material;

    protected abstract void UpdateRenderers();
}
