using System;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using static ZARQ.WorldObjects.WorldObjectPickupBehaviour;

namespace ZARQ.WorldObjects;

/// <summary>The parts that get another colour when a thing of one kind is brought.</summary>
[Serializable]
public sealed class ItemTypeToRecolor
{
    public ePickupType PickupType;
    public Color PickupTypeColor;

    /// <summary>Particles that fly begin anew, or the old ones would keep their colour.</summary>
    public bool RestartParticleOnRecolor = true;
    public List<ParticleEmitter> ParticlesToRecolor = [];
    public List<Renderer> RenderersToRecolor = [];

    /// <summary>Everything stays as clear as it is.</summary>
    public void Recolor(ePickupType type)
    {
        if (type != PickupType)
        {
            return;
        }
        var color = PickupTypeColor;
        foreach (var renderer in RenderersToRecolor)
        {
            if (Alive(renderer) && renderer.Material is { } material)
            {
                color = color.WithAlpha(material.GetColor("_Color").A);
                material.SetColor("_Color", color);
            }
        }
        foreach (var particles in ParticlesToRecolor)
        {
            if (!Alive(particles))
            {
                continue;
            }
            RecolorParticlesHelper.RecolorParticleSystem(particles, color);
            if (RestartParticleOnRecolor && particles.IsEmitting)
            {
                particles.Stop();
                particles.Play();
            }
        }
    }
}

/// <summary>Colours parts like the thing that was brought last.</summary>
public sealed class FoundItemToRecolorBehaviour : SelfTriggeringBehavior
{
    [Authored]
    private List<ItemTypeToRecolor> _itemTypesToRecolor = [];

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        if (CurrentWorldObject?.GetBehaviour<ReceiveItemBehaviour>()?.LastCollectedLostItem is { } item)
        {
            _itemTypesToRecolor.ForEach(one => one.Recolor(item.PickupType));
        }
    }
}

/// <summary>Gives parts the colour that they have before anything was brought.</summary>
public sealed class RecolorBehaviour : SelfTriggeringBehavior
{
    [Authored]
    private ItemTypeToRecolor _itemTypeToRecolor = new();

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        _itemTypeToRecolor.Recolor(ePickupType.None);
    }
}

/// <summary>Goes on to a state that depends on the thing that was brought last.</summary>
public sealed class FoundItemToStateBehaviour : SelfTriggeringBehavior
{
    [Serializable]
    public sealed class ItemTypeToState
    {
        public ePickupType PickupType;
        public WorldObjectState State;
    }

    [Authored]
    private List<ItemTypeToState> _itemTypeToStates = [];

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        var context = Context;
        if (CurrentWorldObject?.GetBehaviour<ReceiveItemBehaviour>()?.LastCollectedLostItem is { PickupType: var type })
        {
            _itemTypeToStates.FindAll(one => one.PickupType == type).ForEach(one => context.SetState(one.State));
        }
    }
}
