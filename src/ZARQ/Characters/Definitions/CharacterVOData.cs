using Engine.Objects;

namespace ZARQ.Characters;

/// <summary>What a pup says, or what is said of it, by the keys of the spoken lines.</summary>
public sealed class CharacterVOData : DataAsset
{
    /// <summary>It is called for a hero mission.</summary>
    public string m_HeroMissionCallVO = "";

    /// <summary>The player chose it.</summary>
    public string m_CharacterSelectedVO = "";

    /// <summary>An activity begins that needed this pup.</summary>
    public string m_PickAPupSelectedVOWithDisable = "";

    /// <summary>It gets its shooting tool or its water cannon out.</summary>
    public string m_DeployToolShootingVO = "";

    /// <summary>Said while the pup pulls at the rope.</summary>
    public string m_RandomGrowlVO = "";
}
