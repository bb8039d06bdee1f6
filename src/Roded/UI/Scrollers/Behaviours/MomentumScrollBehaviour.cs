/*
 * Lets a list fly on after the finger leaves it and brakes it evenly. OnScrollTouchEnd turns the
 * finger's last speed into CurrentVelocity and sets IsScrollingMomentum; from then on the
 * inherited Update moves the containers and calls CheckScrollEnd, which hands over to Deccelerate
 * while that flag is set. When the speed is used up, the list either slides its selected entry
 * into the middle through ScrollTo or finishes at once. A new touch on the list, or reaching its
 * end, clears the flags through ResetScrollState.
 */
using System;
using Engine;

namespace Roded.UI.Scrollers.Behaviours;

/// <summary>A list that flies on when a finger flings it, and slows down.</summary>
public class MomentumScrollBehaviour : ScrollBehaviour
{
    protected bool IsDragReleaseMomentum;
    protected float StartVelocity;
    protected float RemainingDistanceToAutoScroll;
    protected bool IsScrolling360;

    public MomentumScrollBehaviour(ScrollItemController controller) : base(controller)
        => (Decceleration, IgnoreTapOnScrollingMomentum) = (controller.Decceleration, controller.IgnoreTapOnScrollingMomentum);

    /// <summary>How much speed it loses in a second.</summary>
    public float Decceleration { get; set; } = 5000;

    public bool IgnoreTapOnScrollingMomentum { get; set; }

    public bool IsScrollingMomentum { get; protected set; }

    /// <summary>Lets the whole list fly past once: a vertical one towards its end, others towards their beginning.</summary>
    public virtual void Scroll360()
    {
        if (!IsScrollable)
        {
            return;
        }
        RemainingDistanceToAutoScroll = ScrollItemController.CalculateScrollerDistance();
        (ScrollDirectionModifier, IsScrollingMomentum, IsScrolling, IsScrolling360) = (1, true, true, true);
        // The speed that even braking uses up over just this distance, the root of 2 * distance *
        // Decceleration: 1000 units at 5000 give about 3162.
        CurrentVelocity = MathF.Sqrt(2 * RemainingDistanceToAutoScroll * Decceleration);
    }

    /// <summary>As if it was flung; below 0 the other way.</summary>
    public void ScrollAtMomemtumVelocity(float velocity)
    {
        StartVelocity = CurrentVelocity = MathF.Abs(velocity);
        (ScrollDirectionModifier, IsScrollingMomentum, IsScrolling) = (velocity > 0 ? 1 : -1, true, true);
    }

    public override void OnScrollTouchEnd(ScrollTouchController area)
    {
        if (area.TouchSubState == ScrollTouchSubStates.TouchScroll && IsWithinDragAngle)
        {
            StartScrollMomentum(area);
        }
        else if (SnapsSlowly)
        {
            ScrollTo(SnapSpeed, ScrollItemController.GetSelectedComponentIndex(), false, false);
        }
        else if (area.TouchSubState == ScrollTouchSubStates.TouchScroll)
        {
            OnScrollFinished();
        }
        // ResetScrollState leaves this flag as it is, so it would otherwise still be set when the
        // next touch begins.
        IsWithinDragAngle = false;
        ScrollItemController.NotifyObservers(area);
    }

    public override void ResetScrollState()
    {
        base.ResetScrollState();
        (IsScrollingMomentum, StartVelocity, RemainingDistanceToAutoScroll, IsScrolling360) = (false, 0, 0, false);
    }

    public override void ScrollTo(float velocity, int index, bool scrollToClosest, bool ignoreCurrentIndex)
    {
        if (IsScrollable)
        {
            // While this is set, CheckScrollEnd only brakes and doesn't look for the target entry,
            // so it must go before a scroll to an index starts.
            IsScrollingMomentum = false;
            base.ScrollTo(velocity, index, scrollToClosest, ignoreCurrentIndex);
        }
    }

    /// <summary>A finger that only stops the list taps nothing.</summary>
    public override void OnItemContainerTouchEnd(ItemContainer container)
    {
        ItemContainerTouched = IsItemContainerDragged = false;
        if (IsScrollingMomentum)
        {
            // A fling that has already moved the list flies on, and observers hear nothing of this
            // touch.
            if (IsScrollControllerMoved)
            {
                return;
            }
            IsScrollingMomentum = false;
            if (IgnoreTapOnScrollingMomentum)
            {
                return;
            }
        }
        ScrollItemController.NotifyObservers(container);
    }

    protected override void CheckScrollEnd()
    {
        if (IsScrollingMomentum)
        {
            Deccelerate();
        }
        else
        {
            base.CheckScrollEnd();
        }
    }

    protected virtual void Deccelerate()
    {
        // The base CheckScrollEnd, which also does this, is bypassed during a fling, and the snap
        // below needs the current selection.
        ScrollItemController.FindSelectedComponent();
        RemainingDistanceToAutoScroll = MathF.Max(0, RemainingDistanceToAutoScroll - CurrentVelocity * Clock.Delta);
        // Takes the speed anew from the distance left, so that uneven frames don't add up to a
        // wrong total.
        if (IsScrolling360)
        {
            CurrentVelocity = MathF.Sqrt(RemainingDistanceToAutoScroll * 2 * Decceleration);
        }
        CurrentVelocity -= Decceleration * Clock.Delta;
        // Displacement uses the absolute value, so a speed below 0 would carry the list on and
        // grow again.
        if (CurrentVelocity > 0)
        {
            return;
        }
        (CurrentVelocity, IsScrollingMomentum, IsScrolling, IsScrolling360) = (0, false, false, false);
        if (SnapsSlowly)
        {
            ScrollTo(SnapSpeed, ScrollItemController.GetSelectedComponentIndex(), false, false);
        }
        else
        {
            OnScrollFinished();
        }
    }

    /// <summary>As fast as the finger was on its last bit of way; one that rested flings nothing.</summary>
    protected virtual void StartScrollMomentum(ScrollTouchController area)
    {
        // While the finger moves, ScrollStartPosition follows as its last place but one. 30 units
        // in 0.02 seconds give 1500, which a Decceleration of 5000 uses up in 0.3 seconds.
        var way = area.DragPositionOffSet[Axis] - ScrollStartPosition[Axis];
        var seconds = (float)(Clock.Now - ScrollStartTime);
        if (way != 0 && seconds != 0)
        {
            ScrollAtMomemtumVelocity(way / seconds);
        }
    }
}
