using System;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Characters;

namespace ZARQ.WorldObjects;

/// <summary>Changes the colours of the pup's tracks, lights and trails, such as to mud, tar or gold.</summary>
public class ChangeCharacterDefinitionBehaviour : SelfTriggeringBehavior
{
    [Authored]
    private string _treatVFXColorTrigger = "";

    // A colour of four zeros changes nothing.
    [Authored]
    private Color _mudColor = new(0, 0, 0, 0);

    [Authored]
    private Color _tarColor = new(0, 0, 0, 0);

    [Authored]
    private Color _goldColor = new(0, 0, 0, 0);

    [Authored]
    private Color _bloomIntensityColor = new(0, 0, 0, 0);

    [Authored]
    private Color _dragonFXColor = new(0, 0, 0, 0);

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        if (Pup is not { CharacterDefinition: { } definition } pup)
        {
            return;
        }
        if (!string.IsNullOrEmpty(_treatVFXColorTrigger))
        {
            definition.TreatVFXColorTrigger = _treatVFXColorTrigger;
        }
        SetIfGiven(_mudColor, color => definition.MudColour = color);
        SetIfGiven(_tarColor, color => definition.TarColour = color);
        SetIfGiven(_goldColor, color => definition.GoldColour = color);
        SetIfGiven(_bloomIntensityColor, color => definition.BloomIntensityColor = color);
        SetIfGiven(_dragonFXColor, color => definition.DragonFXColors = color);
        pup.GetCharacterController<CharacterTrailFXController>()?.ResumeBoostVFX();
        pup.GetCharacterController<CharacterFXColorChangeController>()?.Recolor();
    }

    private static void SetIfGiven(Color color, Action<Color> set)
    {
        if (color is not { R: 0, G: 0, B: 0, A: 0 })
        {
            set(color);
        }
    }
}
