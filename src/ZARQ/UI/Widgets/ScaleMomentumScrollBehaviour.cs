/*
 * Shrinks the entries of a flung list by their horizontal distance from its centre point, again
 * after every move of the containers. The snapping variant replaces what happens when the touch
 * ends: it picks the selected entry and scrolls to it, or finishes at once.
 */
using System;
using Engine.Numbers;
using Roded.UI.Scrollers;
using Roded.UI.Scrollers.Behaviours;

namespace ZARQ.UI.Widgets;

/// <summary>A list that flies on when it is flung, and whose entries are smaller away from the middle.</summary>
public class ScaleMomentumScrollBehaviour(ScrollItemController controller) : MomentumScrollBehaviour(controller)
{
    private const float MAX_DISTANCE_RESIZE = 250;
    private const float LOWEST_SCALE = 0.85f;

    /// <summary>The name of objects that only separate entries.</summary>
    protected const string Splitter = "Splitter";

    private float m_DefaultScale = 1;

    public override void Initialize(ScrollItemController controller)
    {
        base.Initialize(controller);
        if (Alive(controller.ScrollData) && controller.ScrollData.ComponentList.Count > 0)
        {
            // Read before the first rescale, which overwrites the entries' scales. An empty list
            // keeps the default of 1.
            m_DefaultScale = controller.ScrollData.ComponentList[0].ToBeDisplayed.Transform.LocalScale.X;
            RescaleElements();
        }
    }

    protected override void MoveItemContainersByPositionOffset(Vector3 position)
    {
        base.MoveItemContainersByPositionOffset(position);
        RescaleElements();
    }

    private void RescaleElements()
    {
        if (!Alive(ScrollItemController.ScrollData))
        {
            return;
        }
        var center = ScrollItemController.CenterPoint.Position.X;
        foreach (var item in ScrollItemController.ScrollData.ComponentList)
        {
            if (Alive(item) && item.ItemID != Splitter)
            {
                // Runs from 0 at the centre to 1 at 250 units, and stays 1 beyond that.
                var distance = MathF.Min(MathF.Abs(item.ToBeDisplayed.Transform.Position.X - center), MAX_DISTANCE_RESIZE) / MAX_DISTANCE_RESIZE;
                // With a default scale of 1, an entry in the centre gets 1, one 125 units away
                // 0.925, and one at 250 or more 0.85.
                item.ToBeDisplayed.Transform.LocalScale = Vector3.One * (m_DefaultScale * (m_DefaultScale + (LOWEST_SCALE - m_DefaultScale) * distance));
            }
        }
    }
}

/// <summary>The same for a list that comes to rest with an entry in the middle as soon as the finger leaves.</summary>
public sealed class SnappingScaleMomentumScrollBehaviour(ScrollItemController controller) : ScaleMomentumScrollBehaviour(controller)
{
    public override void OnScrollTouchEnd(ScrollTouchController area)
    {
        ScrollItemController.NotifyObservers(area);
        if (!SnapsSlowly)
        {
            OnScrollFinished();
            return;
        }
        var index = ScrollItemController.GetSelectedComponentIndex();
        // A splitter is no place to rest, so the entry before it is taken; index 0 has none before
        // it and stays.
        if (index > 0 && ScrollItemController.GetSelectedComponent() is { ItemID: Splitter })
        {
            index--;
        }
        ScrollTo(SnapSpeed, index, scrollToClosest: false, ignoreCurrentIndex: false);
    }
}
