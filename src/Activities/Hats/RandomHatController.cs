using System.Collections.Generic;
using Engine.Objects;
using ZARQ.Characters;
using ZARQ.Services;
using ZARQ.Services.Core;

namespace ZARQ.WorldObjects;

/// <summary>Puts a hat on the pup in one of its states: each time another, until all have been worn.</summary>
public class RandomHatController : WorldObjectBaseController
{
    [Authored]
    protected bool m_ControllerActive = true;

    /// <summary>Things that name the same bag draw from the same hats.</summary>
    [Authored]
    protected string m_RandomBagID = "TrackStrawPile";

    /// <summary>The keys of the hats.</summary>
    [Authored]
    protected List<string> m_HatAddressableIDs = [];

    [Authored]
    protected string m_HatAwardStateID = "GiveHaircutState";

    protected RandomBagService m_RandomBagService;

    /// <summary>Null when there is none.</summary>
    protected virtual string AssignedHatAddressableID => m_RandomBagService?.GetNext<string>(m_RandomBagID);

    public override void Initialize(WorldObject worldObject)
    {
        base.Initialize(worldObject);
        m_RandomBagService = FillBag(m_RandomBagID, m_HatAddressableIDs);
    }

    /// <param name="hatController">Null for that of the pup that is played.</param>
    public virtual void AssignHatToCharacter(CharacterHatController hatController)
    {
        if ((IfAlive(hatController) ?? Pup?.GetCharacterController<CharacterHatController>()) is { } hats && AssignedHatAddressableID is { Length: > 0 } hat)
        {
            hats.EquipWithDynamicHat(hat);
        }
    }

    /// <summary>Fills a shuffle bag, unless somebody else has done that.</summary>
    internal static RandomBagService FillBag(string name, List<string> hats)
    {
        var bags = Locator.Get<RandomBagService>();
        if (hats.Count > 0)
        {
            bags?.TryAdd(name, hats);
        }
        return bags;
    }

    protected override void OnStateBegin(string state)
    {
        if (m_ControllerActive && state == m_HatAwardStateID)
        {
            AssignHatToCharacter(null);
        }
    }
}
