/*
 * Sorts the notifications of list controllers into overridable methods, one for each kind of
 * event. OnNotify picks an Answer overload by the type of the argument, and that overload reads
 * the current states of the touch area, container, button or list to choose the method. Two fields
 * carry knowledge between events: the button held down, which a push of the list cancels, and the
 * last container sub-state, which decides whether a touch that ends without scrolling counts as
 * cancelled.
 */
using Engine.Objects;
using Roded.Patterns.Observer;
using Roded.Touches;
using Roded.UI.Components;

namespace Roded.UI.Scrollers;

/// <summary>Handles the events of the lists among its subjects. Screens override the methods that they need.</summary>
public class ItemManager : SubjectObserver
{
    public ScrollData ScrollData;

    [NotAuthored]
    protected UIButton _downButton;

    [NotAuthored]
    protected ItemContainerTouchSubStates _lastItemContainerSubState;

    public override void OnNotify(ISubject subject, object argument)
    {
        // Only living list controllers are heard; a container or button that notifies directly is
        // ignored, as it has to arrive as the argument of a controller.
        if (subject is not BaseItemController sender || !Alive(sender))
        {
            return;
        }
        switch (argument)
        {
            case ScrollTouchController area:
                Answer(area);
                break;
            case ItemContainer container:
                // Stored before the answer, so the end of the area's touch can tell whether a
                // container has reported something other than TouchFail.
                _lastItemContainerSubState = container.TouchSubState;
                Answer(container);
                break;
            case UIButton button:
                Answer(button);
                break;
            // The state alone does not name an entry, so the sender must be a list that can be
            // asked for its selected one.
            case ScrollItemNotifyState state when sender is ScrollItemController list:
                Answer(state, list);
                break;
        }
    }

    protected override void OnCreated()
    {
    }

    /// <summary>
    /// An override that does not call this leaves the field unset, and a push of the list then has
    /// no button to cancel.
    /// </summary>
    protected virtual void OnButtonDown(UIButton button) => _downButton = button;

    protected virtual void OnButtonUp(UIButton button) => _downButton = null;

    /// <summary>The finger pushes the list, so it presses nothing.</summary>
    protected virtual void OnScrollTouchMove(ScrollTouchController area)
    {
        if (Alive(_downButton))
        {
            // The button's own answer would clear this field.
            var button = _downButton;
            _downButton = null;
            button.CancelButton();
        }
    }

    protected virtual void OnItemTouchBegin(ItemContainer container)
    {
    }

    protected virtual void OnItemTouchTap(ItemContainer container)
    {
    }

    protected virtual void OnItemTouchDrop(ItemContainer container)
    {
    }

    protected virtual void OnItemTouchDrag(ItemContainer container)
    {
    }

    protected virtual void OnItemTouchCancel(ItemContainer container)
    {
    }

    protected virtual void OnButtonFire(UIButton button)
    {
    }

    protected virtual void OnScrollTouchBegin(ScrollTouchController area)
    {
    }

    protected virtual void OnScrollTouchEnd(ScrollTouchController area)
    {
    }

    protected virtual void OnScrollTouchCancel(ScrollTouchController area)
    {
    }

    protected virtual void OnScrollSelectItem(ScrollDataItem item)
    {
    }

    protected virtual void OnItemSnap(ScrollDataItem item)
    {
    }

    protected virtual void OnScrollStarted(ScrollDataItem item)
    {
    }

    protected virtual void OnScrollFinished()
    {
    }

    private void Answer(ScrollTouchController area)
    {
        switch (area.TouchState, area.TouchSubState)
        {
            case (ScrollTouchStates.TouchStart, _):
                // Each new touch forgets the last container result; otherwise an earlier tap would
                // suppress the cancel of this touch.
                _lastItemContainerSubState = ItemContainerTouchSubStates.TouchFail;
                OnScrollTouchBegin(area);
                break;
            case (ScrollTouchStates.TouchMove, ScrollTouchSubStates.TouchScroll):
                OnScrollTouchMove(area);
                break;
            case (ScrollTouchStates.TouchEnd, ScrollTouchSubStates.TouchScroll):
                OnScrollTouchEnd(area);
                break;
            // Reached only if the list was not scrolled. After a container has reported TouchTap,
            // the area's end matches no case, so a tap is not also answered as a cancel; a touch
            // on empty space leaves TouchFail and is.
            case (ScrollTouchStates.TouchEnd, _) when _lastItemContainerSubState == ItemContainerTouchSubStates.TouchFail:
                OnScrollTouchCancel(area);
                break;
        }
    }

    private void Answer(ItemContainer container)
    {
        switch (container.TouchState, container.TouchSubState)
        {
            case (ItemContainerTouchStates.TouchStart, _):
                OnItemTouchBegin(container);
                break;
            // A move with any other sub-state matches no case and is left unanswered.
            case (ItemContainerTouchStates.TouchMove, ItemContainerTouchSubStates.TouchDrag):
                OnItemTouchDrag(container);
                break;
            case (ItemContainerTouchStates.TouchEnd, ItemContainerTouchSubStates.TouchTap):
                OnItemTouchTap(container);
                break;
            case (ItemContainerTouchStates.TouchEnd, ItemContainerTouchSubStates.TouchDrag):
                OnItemTouchDrop(container);
                break;
            // Has to stay below the tap and the drop, since it takes every remaining end,
            // including the TouchFail of a cancelled touch.
            case (ItemContainerTouchStates.TouchEnd, _):
                OnItemTouchCancel(container);
                break;
        }
    }

    private void Answer(UIButton button)
    {
        switch (button.ButtonComponentState)
        {
            case ButtonComponentState.ButtonDown:
                OnButtonDown(button);
                break;
            // Release and cancel both mean that no button is held any longer. Firing does not
            // clear the held button by itself.
            case ButtonComponentState.ButtonUp or ButtonComponentState.ButtonCancel:
                OnButtonUp(button);
                break;
            case ButtonComponentState.ButtonFire:
                OnButtonFire(button);
                break;
        }
    }

    private void Answer(ScrollItemNotifyState state, ScrollItemController list)
    {
        switch (state)
        {
            case ScrollItemNotifyState.ItemSelected:
                // The entry is fetched at the moment of the event, so the method gets whatever the
                // list has selected by then.
                OnScrollSelectItem(list.GetSelectedComponent());
                break;
            case ScrollItemNotifyState.ItemSnapped:
                OnItemSnap(list.GetSelectedComponent());
                break;
            case ScrollItemNotifyState.ScrollFinished:
                OnScrollFinished();
                break;
            case ScrollItemNotifyState.ScrollStarted:
                OnScrollStarted(list.GetSelectedComponent());
                break;
        }
    }
}
