using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Characters;
using ZARQ.Services;

namespace ZARQ.Progression;

/// <summary>The two materials that all treats share. They wear the colour of the pup whose prize is shown.</summary>
internal sealed class TreatMaterials
{
    private const string ColorProperty = "_Color";

    private Material m_Regular;
    private Material m_Super;
    private CharacterName m_Character;

    [AliveOrNull]
    public Material Regular => m_Regular;

    [AliveOrNull]
    public Material Super => m_Super;

    /// <summary>Copies of a treat's own material, unless they are there.</summary>
    public void Make(Material source)
    {
        if (Alive(m_Regular) || !Alive(source) || Locator.Get<MaterialDuplicator>() is not { } duplicator)
        {
            return;
        }
        m_Regular = duplicator.DuplicateMaterial(source, CharacterProgressionService.REGULAR_TREAT_GROUP_ID);
        m_Regular.SetFloat(CharacterProgressionService.SHADER_AMBIENT_INFLUENCE_KEY, CharacterProgressionService.TreatAmbienceInfluence);
        m_Super = duplicator.DuplicateMaterial(source, CharacterProgressionService.SUPER_TREAT_GROUP_ID);
        m_Super.SetFloat(CharacterProgressionService.SHADER_BRIGHTNESS_KEY, CharacterProgressionService.SUPER_TREAT_BRIGHTNESS);
        m_Super.SetFloat(CharacterProgressionService.SHADER_AMBIENT_INFLUENCE_KEY, CharacterProgressionService.SUPER_TREAT_AMBIENT_INFLUENCE);
    }

    public void Delete()
    {
        if (Locator.Get<MaterialDuplicator>() is { } duplicator)
        {
            duplicator.DeleteGroupMaterial(CharacterProgressionService.SUPER_TREAT_GROUP_ID);
            duplicator.DeleteGroupMaterial(CharacterProgressionService.REGULAR_TREAT_GROUP_ID);
        }
        (m_Regular, m_Super, m_Character) = (null, null, CharacterName.NONE);
    }

    public void SetCharacter(CharacterName character, CharacterUIDefinition colours)
    {
        if (character == m_Character)
        {
            return;
        }
        m_Character = character;
        Colour(m_Regular, character, colours);
        ColourSuper(character, colours);
    }

    /// <summary>Gives the super treat the colour of the pup that eats it.</summary>
    public void ColourSuper(CharacterName character, CharacterUIDefinition colours) => Colour(m_Super, character, colours);

    private static void Colour(Material material, CharacterName character, CharacterUIDefinition colours)
        => IfAlive(material)?.SetColor(ColorProperty, IfAlive(colours)?.GetTreatColor(character) ?? Color.Magenta);
}
