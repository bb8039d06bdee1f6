using System;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Objects;
using Roded.Sprites;

namespace ZARQ.Characters;

/// <summary>Gives a pup's effects the colour of its dragon.</summary>
public sealed class CharacterFXColorChangeController : BaseCharacterController
{
    [Authored]
    private bool _useDragonFXColor;

    [Authored]
    private List<RodedSprite> _spriteToRecolor = [];

    [Authored]
    private List<Renderer> _renderersToRecolor = [];

    [Authored]
    private List<ParticleEmitter> _particleSystemsToRecolor = [];

    /// <summary>Switched when the colour changes while playing.</summary>
    [Authored]
    private List<ToggleObjects> _objectsToToggleOnRecolor = [];

    private bool _isInitialized;

    public override void Initialize(Character character)
    {
        base.Initialize(character);
        Recolor();
        _isInitialized = true;
    }

    public void Recolor()
    {
        if (!_useDragonFXColor || !Alive(m_Character) || !Alive(m_Character.CharacterDefinition))
        {
            return;
        }
        var color = m_Character.CharacterDefinition.DragonFXColors;
        foreach (var sprite in _spriteToRecolor)
        {
            sprite.Color = color;
        }
        foreach (var renderer in _renderersToRecolor)
        {
            if (renderer.Material is { } material)
            {
                material.SetColor("_Color", color with { A = material.GetColor("_Color").A });
            }
        }
        foreach (var particles in _particleSystemsToRecolor)
        {
            particles.StartColor = color with { A = particles.StartColor.A };
            if (particles.IsEmitting)
            {
                particles.Stop();
                particles.Play();
            }
        }
        if (_isInitialized)
        {
            _objectsToToggleOnRecolor.ForEach(static toggled => toggled._objectToToggle.SetActive(toggled._isActive));
        }
    }
}

/// <summary>Objects to show or hide.</summary>
[Serializable]
public sealed class ToggleObjects
{
    public SceneObject _objectToToggle;
    public bool _isActive;
}
