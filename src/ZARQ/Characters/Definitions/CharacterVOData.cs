using Engine.Objects;

namespace ZARQ.Characters;

/// <summary>The spoken lines by and about a pup, as keys.</summary>
public sealed class CharacterVOData : DataAsset
{
    /// <summary>Calls the pup for a hero mission.</summary>
    public string m_HeroMissionCallVO = "";

    /// <summary>The player chose it.</summary>
    public string m_CharacterSelectedVO = "";

    /// <summary>An activity begins that needed this pup.</summary>
    public string m_PickAPupSelectedVOWithDisable = "";

    /// <summary>The pup takes out its shooting tool or its water cannon.</summary>
    public string m_DeployToolShootingVO = "";

    /// <summary>The pup pulls at a rope.</summary>
    public string m_RandomGrowlVO = "";
}
