/*
 * Starts loading one pool for each distinct key among the visuals; the base class then fills the
 * pools and calls onLoaded when the last running load completes.
 */
using System;
using System.Collections.Generic;
using Engine;
using Engine.Objects;
using Roded.Debugging;

namespace ZARQ.PatternGeneration;

/// <summary>The pools of everything that lies in the lanes.</summary>
public sealed class PatternGeneratorLoader : ObjectPoolLoader<InteractableObjectData>
{
    public void Initialize(Transform transform, List<VisualKeys> visuals, Action onLoaded)
    {
        // Must come before the loop, because TryLoadAsset copies the transform and the active flag
        // into each new pool.
        base.Initialize(transform, onLoaded, isActiveOnInstantiate: true);
        var keys = new HashSet<string>();
        foreach (var visual in visuals)
        {
            for (var i = 0; i < visual.TileVisuals.Count; i++)
            {
                // Add returns false for a key seen before, so the first visual with a key decides
                // how many objects are made beforehand.
                if (keys.Add(visual.TileVisuals[i].Key))
                {
                    TryLoadAsset(visual.TileVisuals[i], visual.m_AmountToLoadPerKey);
                }
                else if (BuildInfo.IsDevelopmentBuild)
                {
                    EngineLog.Error(string.Format("Key {0} of tile type {2} appears more than once at index {1} in TileObject visuals for Obstacles. Fix offline", visual.TileVisuals[i], i, visual.m_Name));
                }
            }
        }
    }
}
