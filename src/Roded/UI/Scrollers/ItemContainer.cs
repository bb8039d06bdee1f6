/*
 * Turns raw touches on one slot of a list into touch states that observers read, among them the
 * list's controller. A touch runs through OnTouchBegan, OnTouchMoved and OnTouchEnded, which set
 * TouchState and TouchSubState. Observers are told at the start and at the end, and the states are
 * reset right after the end. Assigning ScrollDataItem changes the entry and gathers its buttons.
 * When buttons are detected, their events come in through OnNotify and are passed on or cancelled
 * by the same checks that rule the slot's own touches. The touch component is registered in the
 * first frame and released on destruction.
 */
using System;
using Engine.Device;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Engine.Sound;
using Roded.Audio;
using Roded.Cameras;
using Roded.Patterns.Observer;
using Roded.Touches;
using Roded.UI.Components;

namespace Roded.UI.Scrollers;

/// <summary>A place in a list. It shows one entry after another, and tells a tap on it from a push.</summary>
public class ItemContainer : SubjectObserver, ITouchable
{
    [NotAuthored]
    public SoundClip SfxTouchBegin;

    [NotAuthored]
    public SoundClip SfxTouchEnded;

    [NotAuthored]
    public SoundClip SfxTap;

    public bool IsVertical;

    [NotAuthored]
    public string ItemID;

    /// <summary>The interface's unless another is given.</summary>
    public Camera AssignedCamera;

    [NotAuthored]
    public TouchableComponent TouchableComponent;

    /// <summary>From the finger to the container, as they were when it began.</summary>
    [NotAuthored]
    public Vector3 OffSet;

    /// <summary>
    /// The container's own place on the screen at the start of the touch; its Z is the depth at
    /// which OffSet is measured.
    /// </summary>
    [NotAuthored]
    public Vector3 ScreenPoint;

    /// <summary>The first place of the finger, in the world.</summary>
    [NotAuthored]
    public Vector3 LastTouchedPosition;

    private bool _detectButtons;
    private BaseItemController _scrollController;
    private ScrollDataItem _scrollDataItem;
    private TouchPriority _touchPriority = TouchPriority.Interface6;
    private bool _handleMultipleTouch = true;
    private float _moveThreshold;
    private Vector2 _touchBeginPosition;
    private Vector2 _moveThresholdOffset;
    /// <summary>
    /// True while the offsets are added to the transform, so they are added once and taken off once
    /// for each press.
    /// </summary>
    private bool _isUsingTouchFeedback;

    public Vector3 CurrentTouchedPosition { get; protected set; }

    public ItemContainerTouchStates TouchState { get; protected set; } = ItemContainerTouchStates.TouchEnd;

    public ItemContainerTouchSubStates TouchSubState { get; protected set; }

    /// <summary>Takes no finger meanwhile.</summary>
    public bool IsAnimating { get; set; }

    /// <summary>
    /// Added on press and subtracted on release, so it must keep its value in between or the
    /// container ends up displaced.
    /// </summary>
    public Vector3 FeedbackPositionOffset { get; set; }

    public Vector3 FeedbackScaleOffset { get; set; }

    /// <summary>The object that it shows now.</summary>
    public SceneObject Item { get; set; }

    public BaseItemController ScrollController
    {
        // Observer registration follows the assignment: the former controller stops hearing this
        // container before the new one starts. Null only detaches.
        get => _scrollController;
        set
        {
            if (Alive(_scrollController))
            {
                UnregisterObserver(_scrollController);
            }
            _scrollController = value;
            if (Alive(value))
            {
                RegisterObserver(value);
            }
        }
    }

    public TouchPriority TouchPriority
    {
        set
        {
            // Kept in the field as well, because before the first frame there is no touch
            // component and RegisterTouchComponent reads it from there.
            _touchPriority = value;
            TouchableComponent?.RegisterTouchComponent(value);
        }
    }

    /// <summary>
    /// Only stored here; it reaches the touch handler the next time RegisterTouchComponent runs.
    /// </summary>
    public bool HandleMultipleTouch { set => _handleMultipleTouch = value; }

    /// <summary>The share of the screen that a finger moves before it no longer taps; 0 never counts it as a move.</summary>
    public float MoveThreshold
    {
        get => _moveThreshold;
        set => _moveThreshold = value;
    }

    /// <summary>Lets fingers through to the buttons of its entry.</summary>
    public bool DetectButtons
    {
        get => _detectButtons;
        set
        {
            _detectButtons = value;
            // A touch that is swallowed would not reach the buttons, so the two settings are
            // opposites.
            TouchableComponent?.TouchHandler.SwallowsTouches = !value;
        }
    }

    public ScrollDataItem ScrollDataItem
    {
        get => _scrollDataItem;
        set
        {
            if (_scrollDataItem != value)
            {
                if (Alive(value))
                {
                    OnScrollDataItemChanged(value);
                }
                // Both hooks run while the field still holds the old entry. This one also runs
                // when the new entry is null, the one above only for a living entry.
                OnItemChanged(_scrollDataItem, value);
                _scrollDataItem = value;
            }
            // Runs even if the same entry is assigned again, which gathers its buttons anew, for
            // instance after DetectButtons has changed.
            ListenToButtons();
        }
    }

    /// <summary>Returns the shown object to its entry, without moving it.</summary>
    public void AssignItemAsScrollDataItemChild()
    {
        if (Alive(Item) && Alive(_scrollDataItem))
        {
            Item.Transform.SetParent(_scrollDataItem.Transform);
        }
    }

    /// <summary>Gives way under the finger.</summary>
    public void AddTappedFeedback()
    {
        if (!_detectButtons && !_isUsingTouchFeedback)
        {
            _isUsingTouchFeedback = true;
            Transform.Position += FeedbackPositionOffset;
            Transform.LocalScale += FeedbackScaleOffset;
        }
    }

    public void RemoveTappedFeedback()
    {
        if (!_detectButtons && _isUsingTouchFeedback)
        {
            _isUsingTouchFeedback = false;
            Transform.Position -= FeedbackPositionOffset;
            Transform.LocalScale -= FeedbackScaleOffset;
        }
    }

    /// <summary>
    /// A container that is already in TouchMove takes no second start. While the list moves, a
    /// start passes only if the controller allows input then.
    /// </summary>
    public bool CanTouchStart() => !IsAnimating && TouchState != ItemContainerTouchStates.TouchMove && IsListReady();

    /// <summary>
    /// Without an asset manager the comparison is null != false, which is true, so only an explicit
    /// "not unlocked" forbids the move.
    /// </summary>
    public bool CanTouchMove() => !IsAnimating && ScrollItemAssetManager.Instance?.IsUnlocked(ItemID) != false && IsListReady();

    /// <summary>
    /// Stricter than the start: AllowInputOnControllerMove is not asked, so a touch that was
    /// accepted on a moving list still gives no tap while it moves.
    /// </summary>
    public bool CanTouchEnd() => !IsAnimating && (!Alive(_scrollController) || !_scrollController.IsItemControllerMoved);

    public bool IsTapping() => TouchState == ItemContainerTouchStates.TouchStart && TouchSubState == ItemContainerTouchSubStates.TouchFail;

    public virtual bool OnTouchBegan(TouchEvent touch)
    {
        // Refusing a start during TouchStart keeps a second finger from overwriting the begin
        // position of the first.
        if (!CanTouchStart() || TouchState == ItemContainerTouchStates.TouchStart)
        {
            return false;
        }
        TouchState = ItemContainerTouchStates.TouchStart;
        if (Alive(AssignedCamera))
        {
            LastTouchedPosition = CurrentTouchedPosition = AssignedCamera.ScreenToWorld(touch.Position);
            ScreenPoint = AssignedCamera.WorldToScreen(Transform.Position);
            // Needs ScreenPoint from the line above: the finger is projected at the container's
            // depth, so the offset compares two points at the same distance from the camera.
            OffSet = Transform.Position - AssignedCamera.ScreenToWorld(new Vector3(touch.Position.X, touch.Position.Y, ScreenPoint.Z));
        }
        _touchBeginPosition = touch.Position;
        AddTappedFeedback();
        NotifyObservers(null);
        return true;
    }

    public virtual void OnTouchMoved(TouchEvent touch)
    {
        // The first move event ends the feedback, even if the finger stays below the threshold and
        // can still tap.
        RemoveTappedFeedback();
        var travel = 0f;
        if (_moveThreshold > 0)
        {
            var way = _touchBeginPosition - touch.Position;
            _moveThresholdOffset = new Vector2(way.X / Window.Width, way.Y / Window.Height);
            // The mean of both axes' shares. In a window of 1000 by 2000, a finger that goes 120
            // sideways gives (0.12 + 0) / 2 = 0.06, which passes a threshold of 0.05; 80 gives
            // 0.04 and does not.
            travel = (MathF.Abs(_moveThresholdOffset.X) + MathF.Abs(_moveThresholdOffset.Y)) / 2;
        }
        if (CanTouchMove() && travel > _moveThreshold)
        {
            // Leaving TouchStart makes IsTapping false, so the lift that follows is no tap.
            TouchState = ItemContainerTouchStates.TouchMove;
            FollowFinger(touch);
        }
    }

    public virtual void OnTouchEnded(TouchEvent touch)
    {
        RemoveTappedFeedback();
        FollowFinger(touch);
        if (CanTouchEnd())
        {
            // Must come before TellEnd, which leaves TouchStart and would make IsTapping fail.
            CheckEndTapAction(touch);
        }
        TellEnd(touch);
    }

    public override void OnNotify(ISubject subject, object argument)
    {
        base.OnNotify(subject, argument);
        if (!_detectButtons || subject is not UIButton button || argument is not ButtonComponentState)
        {
            return;
        }
        // Each button state needs the matching permission of the container. False cancels the
        // button, and null, for other states, does nothing.
        bool? passes = button.ButtonComponentState switch
        {
            ButtonComponentState.ButtonDown => CanTouchStart(),
            ButtonComponentState.ButtonFire => CanTouchEnd(),
            ButtonComponentState.ButtonUp => CanTouchMove(),
            ButtonComponentState.ButtonCancel => true,
            _ => null,
        };
        if (passes == true)
        {
            NotifyObservers(button);
        }
        else if (passes == false)
        {
            button.CancelButton();
        }
    }

    public void RegisterTouchComponent()
    {
        TouchableComponent = new TouchableComponent(this);
        TouchableComponent.RegisterTouchComponent(_touchPriority);
        (TouchableComponent.TouchHandler.SwallowsTouches, TouchableComponent.TouchHandler.HandleMultipleTouch) = (!_detectButtons, _handleMultipleTouch);
    }

    public void UnregisterTouchComponent()
    {
        TouchableComponent?.UnregisterTouchComponent();
        TouchableComponent = null;
    }

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        // IfAlive turns a destroyed camera into null, so that the fallback to the interface camera
        // takes effect.
        AssignedCamera = IfAlive(AssignedCamera) ?? CameraManager.Instance?.GUICamera;
        RegisterTouchComponent();
    }

    protected override void OnDestroyed()
    {
        StopAllRoutines();
        // Goes through the property to unregister the controller; the entry below is cleared by
        // its field, so no item hook runs.
        ScrollController = null;
        UnregisterTouchComponent();
        (AssignedCamera, Item, _scrollDataItem, SfxTouchBegin, SfxTouchEnded, SfxTap) = (null, null, null, null, null, null);
        base.OnDestroyed();
    }

    /// <summary>Tells a tap: the finger that began it is lifted over it, and no other finger rests there.</summary>
    protected virtual void CheckEndTapAction(TouchEvent touch)
    {
        if (TouchManager.Existing is not { } manager || TouchableComponent is null || !IsTapping())
        {
            return;
        }
        var isTapped = false;
        foreach (var finger in TouchableComponent.TouchHandler.ClaimedTouches.Keys)
        {
            // Fingers that were claimed here but whose last hits do not include this container are
            // passed over; they neither make nor prevent a tap.
            if (!manager.PreviousTouchHits.TryGetValue(finger, out var hits) || !hits.Exists(hit => Alive(hit.ColliderTransform) && hit.ColliderTransform == Transform))
            {
                continue;
            }
            if (finger != touch.FingerId)
            {
                // Another finger still rests here, so the sub-state stays as it is. With fingers 1
                // and 2 on the container, lifting 1 gives no tap; if 2 has slid off it, lifting 1
                // does.
                return;
            }
            isTapped = true;
        }
        if (isTapped)
        {
            PlayTapSFX();
            TouchSubState = ItemContainerTouchSubStates.TouchTap;
        }
    }

    protected virtual void PlayTapSFX() => Play(SfxTap);

    /// <summary>
    /// The sub-state has to return to TouchFail, since IsTapping demands it; a leftover TouchTap
    /// would block the next tap.
    /// </summary>
    protected virtual void ResetTouchStates() => (TouchState, TouchSubState) = (ItemContainerTouchStates.TouchFail, ItemContainerTouchSubStates.TouchFail);

    protected virtual void OnItemChanged(ScrollDataItem oldItem, ScrollDataItem newItem)
    {
    }

    protected virtual void OnScrollDataItemChanged(ScrollDataItem item)
    {
    }

    protected static void Play(SoundClip sound)
    {
        if (Alive(sound))
        {
            AudioManager.Instance?.PlaySFX(sound);
        }
    }

    protected void FollowFinger(TouchEvent touch)
    {
        if (Alive(AssignedCamera))
        {
            CurrentTouchedPosition = AssignedCamera.ScreenToWorld(touch.Position);
        }
    }

    /// <summary>Observers read how it ended; afterwards nothing is touched.</summary>
    protected void TellEnd(TouchEvent touch)
    {
        TouchState = ItemContainerTouchStates.TouchEnd;
        if (touch.Phase == TouchPhase.Canceled)
        {
            // A cancelled touch overrides a tap that was found just before.
            TouchSubState = ItemContainerTouchSubStates.TouchFail;
        }
        NotifyObservers(null);
        ResetTouchStates();
    }

    private bool IsListReady() => !Alive(_scrollController) || !_scrollController.IsItemControllerMoved || _scrollController.AllowInputOnControllerMove;

    private void ListenToButtons()
    {
        foreach (var subject in SubjectsList)
        {
            // Buttons of the former entry may be destroyed by now, so only living ones are asked
            // to forget this observer before the list is emptied.
            IfAlive(subject)?.UnregisterObserver(this);
        }
        SubjectsList.Clear();
        if (_detectButtons && Alive(_scrollDataItem) && Alive(_scrollDataItem.ToBeDisplayed))
        {
            // Inactive buttons are included, because the entry may still be hidden when it is
            // assigned.
            foreach (var button in _scrollDataItem.ToBeDisplayed.GetComponentsInChildren<UIButton>(includeInactive: true))
            {
                SubjectsList.Add(button);
            }
        }
        RegisterSubjectsList();
    }
}
