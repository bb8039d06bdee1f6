using System.Linq;
using Roded.UI.Scrollers;
using ZARQ.Characters;
using ZARQ.Services;
using ZARQ.UI.Widgets;
using ZARQ.Worlds;

namespace ZARQ.UI;

/// <summary>The list of cards: only those of pups that are at home where one plays, the playable ones first.</summary>
public class CharacterTrayScrollItemController : MomentumScrollItemController
{
    private CharacterTrayConfiguration m_Configuration;

    public override void Initialize(bool force)
    {
        if (!IsInitialized || force)
        {
            base.Initialize(force);
            m_Configuration = new CharacterTrayConfiguration();
        }
    }

    public override void InitContainers(int startIndex, bool isSnapping)
    {
        if (Alive(ScrollData) && ScrollData.ComponentList.Count > 0)
        {
            RemovePupsByArea();
            ReorderPups();
        }
        AdjustNbItemContainer(-1);
        base.InitContainers(startIndex, isSnapping);
    }

    private static CTCard CardOf(ScrollDataItem item) => ((CharacterTrayScrollDataItem)item).CTCard;

    private void RemovePupsByArea()
    {
        var (world, location) = Locator.Get<SandboxAreaService>() is { } areas ? (areas.CurrentWorldType, areas.CurrentLocation) : (World.NONE, Location.None);
        ScrollData.ComponentList.RemoveAll(item => !IsAtHome(CardOf(item), world, location));
    }

    internal bool IsAtHome(CTCard card, World world, Location location)
    {
        if (card.ShowInAllWorldTrays)
        {
            return true;
        }
        if (!card.IsAvailable && card.WorldTypesVisibleWhenLocked.Contains((string)world))
        {
            card.ToggleOtherWorldVisuals(true);
            return true;
        }
        var home = GameConstants.GetWorld(card.CharacterName);
        return (home == World.HARBOR_VALE && (world == World.JUNGLE || world == World.TOLBO_MOUNTAIN))
            || (world == World.CORAL_REEF && (home == World.AQUENNE || home == World.SQUID_LANDS))
            || (world == World.SQUID_LANDS && (home == World.AQUENNE || home == World.CORAL_REEF))
            || (!card.IsAvailable && m_Configuration.ShowLockedCharacterInWorld(world, card.CharacterName.ToString()))
            || (home == world && (card.AvailableLocations.Count == 0 || card.AvailableLocations.Contains(location)));
    }

    private void ReorderPups()
    {
        if (Locator.Get<SandboxAreaService>()?.CurrentWorldType == World.JUNGLE)
        {
            // The jungle has a flyer of its own.
            SetPriority(CharacterName.JUNGLE_WENDRO, true);
            SetPriority(CharacterName.LIRRA, false);
        }
        var items = ScrollData.ComponentList;
        var coming = items.Where(static item => CardOf(item).IsComingSoon).Reverse();
        ScrollData.ComponentList = [.. items.Where(static item => !CardOf(item).IsComingSoon)
            .OrderByDescending(static item => CardOf(item).IsPriority).ThenByDescending(static item => CardOf(item).IsAvailable), .. coming];
    }

    private void SetPriority(CharacterName character, bool isPriority)
        => IfAlive(ScrollData.ComponentList.Select(CardOf).FirstOrDefault(card => card.CharacterName == character))?.IsPriority = isPriority;
}
