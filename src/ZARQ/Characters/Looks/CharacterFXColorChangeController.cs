using System;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Objects;
using Roded.Sprites;

namespace ZARQ.Characters;

/// <summary>Gives a pup's effects the colour of its dragon.</summary>
public class CharacterFXColorChangeController : BaseCharacterController
{
    [Authored]
    protected bool _useDragonFXColor;

    [Authored]
    protected List<RodedSprite> _spriteToRecolor = [];

    [Authored]
    protected List<Renderer> _renderersToRecolor = [];

    [Authored]
    protected List<ParticleEmitter> _particleSystemsToRecolor = [];

    [Authored]
    protected List<ToggleObjects> _objectsToToggleOnRecolor = [];

    public void Recolor()
    {
    }
}

/// <summary>Something to show or hide.</summary>
[Serializable]
public sealed class ToggleObjects
{
    public SceneObject _objectToToggle;
    public bool _isActive;
}
