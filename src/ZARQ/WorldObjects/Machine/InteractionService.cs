using System;
using System.Collections.Generic;
using System.Linq;
using Roded.Patterns;
using ZARQ.WorldObjects;

namespace ZARQ.Services;

/// <summary>The kinds of things to do in the towns. Content keeps the numbers.</summary>
public enum eInteractionType
{
    NONE = 0,
    TREE_SLIDE = 1,
    BIRD_HOUSE_RESCUE_TREE = 2,
    BROKEN_LAMP_POST = 3,
    SOCCER = 4,
    MUSICAL_HOPSCOTCH = 5,
    MUSICAL_FOUNTAIN = 6,
    WATER_TANK = 7,
    FLORAL_BED = 8,
    MECHANICAL_BALL_SHOOTER = 9,
    TUG_OF_WAR = 10,
    COW_RODEO = 11,
    CAT_IN_TREE = 12,
    BOOST_PAD = 13,
    SMOOTHIE_MIXER = 14,
    RICKETY = 15,
    WATER_SLIDE = 16,
    JUMP_PAD = 17,
    WHALE_RODEO = 18,
    SAND_PILE = 19,
    PIRATE_SLIDE = 20,
    WATER_POLO = 21,
    APPLE_EATING_CONTEST = 22,
    PIRATE_TUG_OF_WAR = 23,
    TREE_HOUSE = 24,
    ZIP_LINE = 25,
    BROKEN_DELIVERY_TRUCK = 26,
    BROKEN_WATER_FILTRATION_SYSTEM = 27,
    PUP_TREAT_TREE = 28,
    GROCERY_BAG_PACKING_CONTEST = 29,
    BROKEN_WATER_TOWER = 30,
    STUNT_HOOPS = 31,
    OCTOPUS_GO_ROUND = 32,
    BROKEN_MERRY_GO_ROUND = 33,
    BIG_BOULDER = 34,
    PIG_RODEO = 35,
    PUMPKIN_BOWLING = 36,
    MUSICAL_BARN = 37,
    STRAW_PILE = 38,
    DIG_SPOT = 39,
    MUSICAL_ICICLES = 40,
    HOCKEY = 41,
    SNOW_PILE = 42,
    ICE_SCULPTURE = 43,
    ANIMAL_RESCUE = 44,
    PIZZA = 45,
    EXPLOSIVE_BOULDER = 46,
    DINO_CATAPULT = 47,
    PTERODACTYL_RIDE = 48,
    STUNT_RESCUE = 49,
    SING_ACTIVITY = 50,
}

/// <summary>Says which kinds of things the player may do now: while the game is being explained, only a few.</summary>
public class InteractionService : IService
{
    public static readonly eInteractionType[] ALL_INTERACTION_TYPES = Enum.GetValues<eInteractionType>();

    public static readonly eInteractionType[] FTUX_ENABLED_TYPES =
    [
        eInteractionType.TREE_SLIDE, eInteractionType.BIRD_HOUSE_RESCUE_TREE, eInteractionType.BOOST_PAD, eInteractionType.JUMP_PAD,
    ];

    private HashSet<eInteractionType> m_EnabledInteractionTypes = [.. ALL_INTERACTION_TYPES];

    public InteractionService() => (OnlyAllowed, AlsoAllowed) = (new(TellChange), new(TellChange));

    public eServiceInitializationPriority InitializationPriority => eServiceInitializationPriority.Location;

    /// <summary>Raised when other interactions are allowed than before.</summary>
    public event Action AllowedChanged;

    /// <summary>While this is held, only the listed types of interactions can begin. The methods below hold it as well.</summary>
    public Holds<IReadOnlyCollection<eInteractionType>> OnlyAllowed { get; }

    /// <summary>While this is held, the listed things can be used whatever their type is.</summary>
    public Holds<IReadOnlyCollection<WorldObject>> AlsoAllowed { get; }

    public bool IsInteractionTypeEnabled(eInteractionType interactionType) => OnlyAllowed.Value?.Contains(interactionType) ?? true;

    public void EnableInteractionType(eInteractionType interactionType) => SetEnabled([.. m_EnabledInteractionTypes, interactionType]);

    public void DisableInteractionType(eInteractionType interactionType) => SetEnabled(m_EnabledInteractionTypes.Where(type => type != interactionType));

    public void SetToDefaultMode() => SetEnabled(ALL_INTERACTION_TYPES);

    public void SetToFtuxMode() => SetEnabled(FTUX_ENABLED_TYPES);

    /// <summary>No interaction can begin.</summary>
    public void SetToDisabledMode() => SetEnabled([]);

    public void Dispose()
    {
    }

    private void TellChange() => AllowedChanged?.Invoke();

    private void SetEnabled(IEnumerable<eInteractionType> interactionTypes)
    {
        m_EnabledInteractionTypes = [.. interactionTypes];
        if (m_EnabledInteractionTypes.Count == ALL_INTERACTION_TYPES.Length)
        {
            OnlyAllowed.GiveBack(this);
        }
        else
        {
            OnlyAllowed.Take(this, m_EnabledInteractionTypes);
        }
    }
}
