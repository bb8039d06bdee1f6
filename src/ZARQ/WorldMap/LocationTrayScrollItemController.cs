using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.UI.Widgets;
using ZARQ.Worlds;

namespace ZARQ.WorldMap;

/// <summary>The list of cards, in the order of the globe. The chosen one stands higher.</summary>
public class LocationTrayScrollItemController : MomentumScrollItemController
{
    private const float SelectedCardY = 35;
    private const int AmountOfCardsToScroll = 6;

    // A frame.
    private const float CardSelectedBumpSpeed = 5;

    [Authored, Needed]
    private WorldMapScroller _worldMapScroller;

    /// <summary>The cards lie on a bow instead: high in the middle, low at its ends.</summary>
    [Authored]
    private bool _useBending;

    [Authored]
    private Transform _bottomBendLimit;

    [Authored]
    private Transform _topBendLimit;

    private string _lastSelected = "";
    private List<World> _worldCardOrder = [];

    public IEnumerable<LocationTrayScrollDataItem> Cards => ScrollData.ComponentList.OfType<LocationTrayScrollDataItem>();

    public override void InitContainers(int startIndex, bool isSnapping)
    {
        if (Alive(ScrollData) && ScrollData.ComponentList.Count > 0)
        {
            RemoveAndReorderLocations();
        }
        AdjustNbItemContainer(-1);
        base.InitContainers(startIndex, isSnapping);
        if (ScrollData.ComponentList.Count < AmountOfCardsToScroll)
        {
            CurrentScrollBehaviour?.IsScrollable = false;
        }
    }

    public override void UpdateContainerImage(int containerIndex)
    {
        base.UpdateContainerImage(containerIndex);
        if (IfAlive(GetContainer(containerIndex))?.ScrollDataItem is LocationTrayScrollDataItem item)
        {
            item.LocationCard.UpdateCardVFXOnLoop();
        }
    }

    public void UpdateCardsToWorld(World world, Location location)
    {
        foreach (var item in Cards)
        {
            if (item.LocationCard.WorldType != world || item.LocationCard.Location != location)
            {
                item.IsSelected = false;
                item.LocationCard.UnSelect();
                continue;
            }
            if (item.ItemID == _lastSelected && item.IsSelected)
            {
                return;
            }
            _lastSelected = item.ItemID;
            item.IsSelected = true;
            item.LocationCard.Select();
        }
    }

    /// <summary>Scrolls to the new card, or else to the one that was chosen last.</summary>
    public void SnapToMarkedLocation()
    {
        FirstItemAtBegin |= !IsScrollable;
        var cards = Cards.ToList();
        var marked = cards.FindIndex(static item => item.LocationCard.IsMarked);
        var middle = (cards.Count + 1) / 2;
        SnapToItem(marked < 0 ? Math.Max(0, cards.FindLastIndex(static item => item.IsSelected)) : FirstItemAtBegin ? (middle + marked) % cards.Count : marked);
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        foreach (var item in Cards)
        {
            var card = item.LocationCard.Transform;
            if (_useBending)
            {
                card.Position = new Vector3(card.Position.X, HeightOnBow(card.Position.X), card.Position.Z);
            }
            else
            {
                var place = card.LocalPosition;
                card.LocalPosition = new Vector3(place.X, Math.Clamp(place.Y + (item.IsSelected ? CardSelectedBumpSpeed : -CardSelectedBumpSpeed), 0, SelectedCardY), place.Z);
            }
        }
    }

    private float HeightOnBow(float x)
    {
        var ratio = Maths.InverseLerp(BeginClippingPoint.Position.X, EndClippingPoint.Position.X, x);
        return Maths.Lerp(_topBendLimit.Position.Y, _bottomBendLimit.Position.Y, 2 * MathF.Abs(ratio - 0.5f));
    }

    // Cards that aren't on the globe follow behind the others, in their old order.
    private void RemoveAndReorderLocations()
    {
        _worldCardOrder = _worldMapScroller.WorldMapLocations;
        var disabled = WorldMapConfiguration.Disabled;
        var all = Cards.ToList();
        foreach (var removed in all.Where(item => disabled.Contains(item.LocationCard.Location)))
        {
            removed.SceneObject.SetActive(false);
        }
        var left = all.Where(item => !disabled.Contains(item.LocationCard.Location));
        ScrollData.ComponentList = [.. left.OrderBy(item => _worldCardOrder.IndexOf(item.LocationCard.WorldType) is >= 0 and var place ? place : _worldCardOrder.Count)];
    }
}
