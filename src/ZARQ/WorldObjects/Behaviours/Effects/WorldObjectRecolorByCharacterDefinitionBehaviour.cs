using System;
using System.Collections;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Roded.Extensions;
using Roded.Sprites;
using ZARQ.Characters;

namespace ZARQ.WorldObjects;

/// <summary>Gives parts of a thing the colour of the pup that has come. The colour can stay until the next day.</summary>
public class WorldObjectRecolorByCharacterDefinitionBehaviour : SelfTriggeringBehavior, ISerializable
{
    public const string ColorSaveKey = "WorldObjectRecolorByCharacterDefinitionBehaviour_SAVE_KEY";

    /// <summary>Parts that get the colour together.</summary>
    [Serializable]
    public class Recolorables
    {
        /// <summary>Must be on for the renderers to change.</summary>
        [Authored]
        public bool _useDragonFXColor;

        [Authored]
        public List<RodedSprite> _spriteToRecolor = [];

        [Authored]
        public List<Renderer> _renderersToRecolor = [];

        [Authored]
        public List<ParticleEmitter> _particleSystemsToRecolor = [];

        /// <summary>False when there is nothing to recolour, now or later.</summary>
        public bool Recolor(Color color, bool matchOpacity)
        {
            if (!_useDragonFXColor)
            {
                return false;
            }
            var (sprites, renderers, particles) = (_spriteToRecolor.FindAll(Alive), _renderersToRecolor.FindAll(Alive), _particleSystemsToRecolor.FindAll(Alive));
            sprites.ForEach(sprite => sprite.Color = color);
            renderers.ForEach(renderer =>
            {
                if (Alive(renderer.Material))
                {
                    renderer.Material.SetColor("_Color", color.WithAlpha(renderer.Material.GetColor("_Color").A));
                }
            });
            foreach (var emitter in particles)
            {
                RecolorParticlesHelper.RecolorParticleSystem(emitter, color, matchOpacity);
                if (emitter.IsEmitting)
                {
                    // Particles that are still in the air would keep the old colour.
                    emitter.Stop();
                    emitter.Play();
                }
            }
            return sprites.Count + renderers.Count + particles.Count > 0;
        }
    }

    [Authored]
    private bool _saveColor;

    [Authored]
    private List<Recolorables> _recolorables = [];

    /// <summary>Particles stay as clear as they are, however clear the colour is.</summary>
    [Authored]
    private bool _matchParticleOpacity;

    private Color _currentColor = Color.White;

    /// <summary>Adds parts while the game runs.</summary>
    public void CreateRecolorable(List<RodedSprite> sprites, List<Renderer> renderers, List<ParticleEmitter> particleSystems, bool useDragonFXColor)
        => _recolorables.Add(new Recolorables { _useDragonFXColor = useDragonFXColor, _spriteToRecolor = sprites, _renderersToRecolor = renderers, _particleSystemsToRecolor = particleSystems });

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        if (Pup is { CharacterDefinition: { } definition, CharacterName: not CharacterName.NONE })
        {
            RecolorRecolorables(definition.DragonFXColors);
        }
    }

    public Hashtable Serialize()
    {
        var data = new Hashtable();
        if (_saveColor)
        {
            data[ColorSaveKey] = string.Join(',', new[] { _currentColor.R, _currentColor.G, _currentColor.B, _currentColor.A }.Select(static part => part.ToString(CultureInfo.InvariantCulture)));
        }
        return data;
    }

    public void Deserialize(Hashtable data)
    {
        // A damaged save leaves it as it was made.
        var parts = data.GetValue(ColorSaveKey, "").Split(',');
        var values = parts.Select(static part => float.TryParse(part, NumberStyles.Float, CultureInfo.InvariantCulture, out var value) ? value : float.NaN).ToArray();
        if (values.Length >= 4 && !values.Any(float.IsNaN))
        {
            RecolorRecolorables(new Color(values[0], values[1], values[2], values[3]));
        }
    }

    private void RecolorRecolorables(Color color)
    {
        _currentColor = color;
        _recolorables.RemoveAll(group => !group.Recolor(color, _matchParticleOpacity));
    }
}
