/*
 * On a trigger, gives the renderers of each entry that entry's material. Entries are worked
 * through in order, so if a renderer is listed twice the later one wins.
 */
using System;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Gives parts other materials.</summary>
public class SwapMaterialBehaviour : SelfTriggeringBehavior
{
    [Serializable]
    public class MaterialSwapData
    {
        public List<Renderer> Renderers = [];
        public Material MaterialToSwap;
    }

    [Authored]
    private List<MaterialSwapData> _materialsToSwap = [];

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        foreach (var swap in _materialsToSwap)
        {
            if (Alive(swap.MaterialToSwap))
            {
                // Replaces the whole list, so a renderer that had several materials has just this
                // one afterwards.
                swap.Renderers.ForEach(renderer => IfAlive(renderer)?.SharedMaterials = [swap.MaterialToSwap]);
            }
        }
    }
}
