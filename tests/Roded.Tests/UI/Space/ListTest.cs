using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using Roded.UI.Scrollers;

namespace Roded.Tests.UI.Space;

/// <summary>A list from -300 to 300 of entries that are 100 wide or high, 20 from each other, in eight containers.</summary>
public abstract class ListTest : SpaceTest
{
    protected const int Containers = 8;

    protected ScrollTouchController Strip { get; private set; }

    /// <summary>What the list has told, in one word each.</summary>
    protected Listener Told { get; private set; }

    protected T MakeList<T>(int entries, Action<T> setUp = null, Action<ScrollDataItem, int> setUpEntry = null) where T : ScrollItemController => MakeList<T, ScrollDataItem>(entries, setUp, setUpEntry);

    protected TList MakeList<TList, TEntry>(int entries, Action<TList> setUp = null, Action<TEntry, int> setUpEntry = null) where TList : ScrollItemController where TEntry : ScrollDataItem
    {
        var thing = new SceneObject("List", active: false);
        var list = thing.AddComponent<TList>();
        (list.NbItemContainer, list.FixedPadding, list.LayerMask) = (Containers, 20, "");
        setUp?.Invoke(list);
        var way = list.IsVertical ? new Vector3(0, -300) : new Vector3(300, 0);
        (list.BeginClippingPoint, list.EndClippingPoint) = (new SceneObject("Begin").Transform, new SceneObject("End").Transform);
        (list.BeginClippingPoint.Position, list.EndClippingPoint.Position) = (-way, way);
        list.InitialScrollData = new SceneObject("Data", active: false).AddComponent<ScrollData>();
        list.InitialScrollData.ShouldSortComponentList = false;
        for (var i = 0; i < entries; i++)
        {
            var entry = new SceneObject("Entry" + i, list.InitialScrollData.Transform).AddComponent<TEntry>();
            entry.ItemID = "Entry" + i;
            entry.ToBeDisplayed = new SceneObject("Shown" + i, entry.Transform);
            entry.ToBeDisplayed.AddComponent<BoxCollider>().Size = new Vector3(100, 100, 1);
            setUpEntry?.Invoke(entry, i);
        }
        list.InitialScrollData.SceneObject.SetActive(true);
        thing.SetActive(true);
        Told = Make<Listener>("Listener");
        list.RegisterObserver(Told);
        Strip = MakeThing<ScrollTouchController>("Strip", new Vector3(0, 0, -10), list.IsVertical ? new Vector3(120, 600, 1) : new Vector3(600, 120, 1));
        Strip.ScrollItemController = list;
        Strip.SceneObject.SetActive(true);
        Frames(2);
        return list;
    }

    /// <summary>The numbers of the entries along the list, which must stand one beside the other.</summary>
    protected static string Shown(ScrollItemController list)
    {
        var axis = list.IsVertical ? 1 : 0;
        var places = Enumerable.Range(0, list.ItemContainers.Count)
            .Select(i => (Place: list.ItemContainers[i].Transform.Position[axis] * (list.IsVertical ? -1 : 1), Entry: list.ScrollItemReferenceIndex[i])).OrderBy(static one => one.Place).ToArray();
        for (var i = 1; i < places.Length; i++)
        {
            Assert.Equal(120, places[i].Place - places[i - 1].Place, 0.01f);
        }
        return string.Join(' ', places.Select(static one => one.Entry));
    }

    protected static float PlaceOf(ScrollItemController list, int entry)
        => list.ItemContainers[Array.IndexOf(list.ScrollItemReferenceIndex, entry)].Transform.Position[list.IsVertical ? 1 : 0];

    protected sealed class Listener : ItemManager
    {
        private readonly List<string> _heard = [];

        public string Heard
        {
            get
            {
                var heard = string.Join(' ', _heard);
                _heard.Clear();
                return heard;
            }
        }

        protected override void OnItemTouchTap(ItemContainer container) => _heard.Add("tap" + container.ItemID["Entry".Length..]);

        protected override void OnItemTouchDrop(ItemContainer container) => _heard.Add("drop" + container.ItemID["Entry".Length..]);

        protected override void OnItemSnap(ScrollDataItem item) => _heard.Add("snap" + item.ItemID["Entry".Length..]);

        protected override void OnScrollStarted(ScrollDataItem item) => _heard.Add("start");

        protected override void OnScrollFinished() => _heard.Add("end");

        protected override void OnButtonFire(Roded.UI.Components.UIButton button) => _heard.Add("button");
    }
}
