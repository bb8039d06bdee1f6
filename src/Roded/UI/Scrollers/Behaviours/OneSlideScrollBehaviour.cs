/*
 * Turns a drag into a step to a neighbouring entry or back to the one it began with, unless the
 * drag itself has already selected another. OnScrollTouchStart remembers the selected container
 * and entry, and the inherited OnScrollTouchMoved drags the list. OnScrollTouchEnd compares the
 * selection with those two, then weighs the finger's last speed, then how far it pushed. The
 * choice goes to ScrollTo, and the inherited Update carries the list there over the following
 * frames.
 */
using System;
using Engine;
using Engine.Numbers;

namespace Roded.UI.Scrollers.Behaviours;

/// <summary>Moves on by one entry with each push, and always rests with one in the middle.</summary>
public class OneSlideScrollBehaviour : ScrollBehaviour
{
    public const float MaxScrollThreshold = 0.5f;
    public const float MinScrollThreshold = 0.01f;

    protected int StartContainerIndex;
    protected int StartItemIndex;
    private float _scrollThreshold = 0.25f;

    public OneSlideScrollBehaviour(ScrollItemController controller) : base(controller)
        => (AreLimitItemsCentered, ScrollThreshold, VelocityThreshold) = (controller.AreLimitItemsCentered, controller.ScrollThreshold, controller.VelocityThreshold);

    /// <summary>The share of an entry that a slow finger must push it.</summary>
    public float ScrollThreshold
    {
        get => _scrollThreshold;
        // Setting -1 gives 0.01, and 0.8 gives 0.5.
        set => _scrollThreshold = value <= 0 ? MinScrollThreshold : MathF.Min(value, MaxScrollThreshold);
    }

    /// <summary>The first and the last entry stop in the middle.</summary>
    public bool AreLimitItemsCentered { get; set; } = true;

    /// <summary>A finger as fast as this needn't push it far.</summary>
    public float VelocityThreshold { get; set; } = 1136;

    public override bool OnScrollTouchStart(ScrollTouchController area)
    {
        // The selection must be up to date before it is stored. Both indices are kept because a
        // container that went round the list shows another entry.
        ScrollItemController.FindSelectedComponent();
        (StartContainerIndex, StartItemIndex) = (ScrollItemController.SelectedIndex, ScrollItemController.GetSelectedComponentIndex());
        return base.OnScrollTouchStart(area);
    }

    public override void OnScrollTouchEnd(ScrollTouchController area)
    {
        ScrollItemController.FindSelectedComponent();
        var selected = ScrollItemController.GetSelectedComponentIndex();
        var finger = area.DragPositionOffSet[Axis];
        var velocity = (finger - ScrollStartPosition[Axis]) / (float)(Clock.Now - ScrollStartTime);
        if (ScrollItemController.SelectedIndex != StartContainerIndex || selected != StartItemIndex)
        {
            // The next one is in the middle already.
            GoTo(selected);
        }
        else if (MathF.Abs(velocity) >= VelocityThreshold)
        {
            // Forwards means a growing position on a vertical list but a shrinking one on a
            // horizontal list: there -1500 gives false == false, so forwards.
            var isForwards = velocity > 0 == IsVertical;
            if (HasNeighbour(isForwards))
            {
                GoTo(NeighbourOf(selected, isForwards));
            }
        }
        else
        {
            GoTo(IsPushedFar(area, out var isForwards) && HasNeighbour(isForwards) ? NeighbourOf(selected, isForwards) : selected);
        }
        ScrollItemController.NotifyObservers(area);
    }

    public override void StopScroll()
    {
        // The list may still be scrolling after this returns, as the selected entry first slides
        // to the middle.
        if (SnapsSlowly)
        {
            ScrollTo(SnapSpeed, ScrollItemController.GetSelectedComponentIndex(), true, false);
        }
        else
        {
            base.StopScroll();
        }
    }

    /// <summary>
    /// The inherited Move asks this before and after it shifts the containers. If the last entry of
    /// a vertical list has gone 12 units past its limit, StopAt pulls everything back by 12 and the
    /// movement ends.
    /// </summary>
    protected override bool CanMove(Vector3 position, bool upwards)
    {
        var (limit, list) = (upwards ? BottomIndex : TopIndex, ScrollItemController);
        if (list.IsLoopable || limit < 0 || limit >= list.ItemContainers.Count || !Alive(list.ItemContainers[limit]) || !HoldsLimit(limit, upwards))
        {
            return true;
        }
        return !StopAt(AreLimitItemsCentered ? list.CenterPoint.Position[Axis] : RestPlaceOf(limit, upwards), list.ItemContainers[limit].Transform.Position[Axis], position, upwards);
    }

    private bool IsPushedFar(ScrollTouchController area, out bool isForwards)
    {
        // Measures the push from the area's own position, not just the last stretch as the speed
        // does. With 200 units per entry and a threshold of 0.25, it takes 50.
        var pushed = area.DragPositionOffSet[Axis] - area.Transform.Position[Axis];
        isForwards = pushed > 0 == IsVertical;
        return MathF.Abs(pushed) > area.DragDeltaTolerance[Axis] && MathF.Abs(pushed) >= ScrollItemController.GetSelectedItemSpace() * ScrollThreshold;
    }

    private bool HasNeighbour(bool isForwards)
        => ScrollItemController.IsLoopable || (isForwards ? StartItemIndex < ScrollItemController.ScrollData.ComponentList.Count - 1 : StartItemIndex > 0);

    private int NeighbourOf(int index, bool isForwards) => isForwards ? ScrollItemController.GetNextDataIndex(index) : ScrollItemController.GetPreviousDataIndex(index);

    /// <summary>
    /// The shorter way matters in looped lists: without it they move upwards, and going back from
    /// entry 3 to 2 of 10 would take nine steps.
    /// </summary>
    private void GoTo(int index) => ScrollTo(ScrollVelocity, index, true, false);
}
