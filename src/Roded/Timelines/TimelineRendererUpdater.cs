/*
 * Keeps lists of sprites, renderers and texts, and recolours them for its subclasses. The lists
 * are filled by calls or by a search below the object, at creation or on the first frame.
 * UpdateRenderers runs on the first frame and on every late frame; a subclass decides there
 * whether something has changed, and may call Paint with a function from the old colour to the
 * new. Paint can put copies in place of shared materials; they are kept in Materials until
 * OnDestroyed destroys them.
 */
using System;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen.Letters;
using Roded.Sprites;

namespace Roded.Timelines.AnimationHelpers;

/// <summary>When things to colour are looked for below; stored by these numbers.</summary>
public enum TimelineScaleTiming
{
    AtStart = 0,
    AtCreation = 1,
    /// <summary>
    /// Neither hook searches then, but the Find methods can still be called directly.
    /// </summary>
    None = 2,
}

/// <summary>Shows one number that a timeline moves on many sprites, renderers and texts at once.</summary>
public abstract class TimelineRendererUpdater : SceneComponent
{
    /// <summary>
    /// Matters only if at least one of the two search flags below is set.
    /// </summary>
    public TimelineScaleTiming FindTiming = TimelineScaleTiming.AtCreation;
    public List<RodedSprite> RodedSprites = [];
    public List<Renderer> AdditionnalRenderers = [];
    public List<WorldText> Texts = [];

    /// <summary>This component's own copies, by the shared materials from which they were made.</summary>
    [NotAuthored]
    public Dictionary<Material, Material> Materials = [];

    [Authored]
    private bool _findAllSpritesInChildren;

    [Authored]
    private bool _findAllTextsInChildren;

    public void AddRodedSprite(RodedSprite sprite) => RodedSprites.Add(sprite);

    public void RemoveRodedSprite(RodedSprite sprite) => RodedSprites.Remove(sprite);

    public void ClearRodedSprites() => RodedSprites.Clear();

    /// <summary>Finds inactive sprites, too.</summary>
    public void FindAllSpritesInChildren() => GetComponentsInChildren(RodedSprites);

    /// <inheritdoc cref="FindAllSpritesInChildren"/>
    public void FindAllTextsInChildren() => GetComponentsInChildren(Texts);

    public void AddText(WorldText text)
    {
        if (Alive(text))
        {
            Texts.Add(text);
        }
    }

    /// <summary>
    /// Takes a text off its list; for renderers there is RemoveAdditionnalRenderer.
    /// </summary>
    public void RemoveRenderer(WorldText text) => Texts.Remove(text);

    public void ClearTexts() => Texts.Clear();

    public void AddAdditionnalRenderer(Renderer renderer)
    {
        if (Alive(renderer))
        {
            AdditionnalRenderers.Add(renderer);
        }
    }

    public void RemoveAdditionnalRenderer(Renderer renderer) => AdditionnalRenderers.Remove(renderer);

    public void ClearAdditionnalRenderers() => AdditionnalRenderers.Clear();

    /// <summary>This component's copy of a material. For a copy, that copy itself.</summary>
    public Material GetSharedMaterial(Material material)
    {
        // After the first pass a renderer already holds the copy. Without this check each further
        // pass would copy the copy.
        if (Materials.ContainsValue(material))
        {
            return material;
        }
        if (!Materials.TryGetValue(material, out var copy))
        {
            // Renderers that share a material also share its copy, as the second one finds it
            // here.
            Materials[material] = copy = material.Copy();
        }
        return copy;
    }

    /// <summary>
    /// An override must call this one, or the search at creation is lost.
    /// </summary>
    protected override void OnCreated() => FindAt(TimelineScaleTiming.AtCreation);

    protected override void OnFirstFrame()
    {
        // Searches first, so that what it finds is updated in the same frame.
        FindAt(TimelineScaleTiming.AtStart);
        UpdateRenderers();
    }

    protected override void OnLateFrame() => UpdateRenderers();

    protected override void OnDestroyed()
    {
        foreach (var copy in Materials.Values)
        {
            Destroy(copy);
        }
        Materials.Clear();
    }

    protected abstract void UpdateRenderers();

    /// <summary>Gives everything the colour that its own one leads to.</summary>
    /// <param name="copiesMaterials">Others that share a renderer's material keep theirs.</param>
    private protected void Paint(Func<Color, Color> paint, bool copiesMaterials, Func<Color, Color> paintMaterial = null)
    {
        foreach (var sprite in RodedSprites)
        {
            if (Alive(sprite))
            {
                sprite.Color = paint(sprite.Color);
            }
        }
        foreach (var renderer in AdditionnalRenderers)
        {
            // Only the first material of a renderer is painted; a renderer without one is skipped.
            if (Alive(renderer) && renderer.SharedMaterials is { Count: > 0 } materials && Alive(materials[0]))
            {
                materials[0] = copiesMaterials ? GetSharedMaterial(materials[0]) : materials[0];
                // A material that several renderers share passes through here once for each, so
                // the function must leave its own result unchanged. Setting alpha to 0.5 does;
                // halving it would give 0.25 after two renderers.
                materials[0].SetColor("_Color", (paintMaterial ?? paint)(materials[0].GetColor("_Color")));
            }
        }
        foreach (var text in Texts)
        {
            if (Alive(text))
            {
                text.Color = paint(text.Color);
            }
        }
    }

    private void FindAt(TimelineScaleTiming timing)
    {
        if (FindTiming != timing)
        {
            return;
        }
        if (_findAllSpritesInChildren)
        {
            FindAllSpritesInChildren();
        }
        if (_findAllTextsInChildren)
        {
            FindAllTextsInChildren();
        }
    }

    private void GetComponentsInChildren<T>(List<T> into) where T : class => SceneObject.GetComponentsInChildren(into, includeInactive: true);
}
