/*
 * Holds an on or off state, flips it with each completed tap, and draws it by an animation clip or
 * a sprite name. SetButtonOn is the one way to change the state together with its look; the tap
 * handlers add sounds, the touch lock and notices to observers. Initialize runs once, from
 * SetButtonOn or from outside, and creates the ButtonComponent through which touches arrive. Each
 * notice goes through Tell, which sets the component's state for the observers to read before
 * NotifyObservers turns it back to idle.
 */
using Engine.Objects;
using Engine.Sound;
using Roded.Audio;
using Roded.Sprites;
using Roded.Sprites.Animations;
using Roded.Touches;

namespace Roded.UI.Components;

/// <summary>A switch that stands in space, before the interface's camera.</summary>
public class UIToggleButton : BaseTouchable, IButton
{
    public int UIButtonID;

    /// <summary>The sound of a tap that switches it on.</summary>
    public SoundClip ButtonFireSFX;

    /// <summary>The sound of a tap that switches it off.</summary>
    public SoundClip ButtonIsDownSFX;

    public int ButtonOnAnimationId;
    public int ButtonOffAnimationId = 1;
    public string ButtonOnSpriteName = "";
    public string ButtonOffSpriteName = "";
    public TouchPriority TouchPriority = TouchPriority.Lowest;
    public bool SwallowsTouches = true;
    public bool UseMultiTouches = true;
    public bool ButtonOn = true;
    public RodedSprite IconSprite;
    public string ButtonOnIconSpriteName = "";
    public string ButtonOffIconSpriteName = "";

    /// <summary>One that is off looks on while it is pressed.</summary>
    public bool UseButtonPressState = true;

    /// <summary>
    /// Counts only for the pressed look; SetButtonOn switches the icon in any case.
    /// </summary>
    public bool SwitchIconOnButtonPress;

    [NotAuthored]
    public ButtonComponent ButtonCtrl;

    /// <summary>Plays a clip for each look, if there is one beside it.</summary>
    [NotAuthored]
    public RodedAnimatedSprite AnimatedSprite;

    public RodedSprite Sprite;

    [NotAuthored]
    public bool Initialized;

    /// <summary>
    /// Drops the claimed touches first, then goes the usual way of a cancelled press, which
    /// restores the look and tells the observers.
    /// </summary>
    public virtual void CancelButton()
    {
        ButtonCtrl?.TouchHandler.ClaimedTouches.Clear();
        OnButtonCancel();
    }

    /// <summary>Shows it without telling anybody.</summary>
    public virtual void SetButtonOn(bool isOn)
    {
        Initialize();
        ButtonOn = isOn;
        Show(isOn, withIcon: true);
    }

    public virtual void Initialize()
    {
        if (Initialized)
        {
            return;
        }
        // Drawing is left to SetButtonOn. A caller that runs Initialize alone before the first
        // frame also takes over the first drawing, as OnFirstFrame then does nothing.
        Initialized = true;
        ButtonCtrl = new ButtonComponent(this);
        ButtonCtrl.RegisterTouchComponent(TouchPriority);
        (ButtonCtrl.TouchHandler.SwallowsTouches, ButtonCtrl.TouchHandler.HandleMultipleTouch) = (SwallowsTouches, UseMultiTouches);
        AnimatedSprite = GetComponent<RodedAnimatedSprite>();
        Sprite = IfAlive(Sprite) ?? GetComponent<RodedSprite>();
    }

    public virtual bool OnButtonDown()
    {
        // An inactive button refuses the press before its look, lock or observers are touched.
        if (!IsActive)
        {
            return false;
        }
        ShowPressed(true);
        if (ButtonCtrl is not null)
        {
            // Stays locked through OnButtonUp; only OnButtonFire and OnButtonCancel release it.
            IsTouchLocked = true;
            Tell(ButtonComponentState.ButtonDown);
        }
        return true;
    }

    public virtual void OnButtonUp()
    {
        ShowPressed(false);
        Tell(ButtonComponentState.ButtonUp);
    }

    public virtual void OnButtonFire()
    {
        // Chosen before the state flips, so ButtonOn still means the state before the tap: a
        // button that is on plays ButtonIsDownSFX.
        if ((ButtonOn ? ButtonIsDownSFX : ButtonFireSFX) is var sound && Alive(sound))
        {
            AudioManager.Instance?.PlayUISFX(sound, true);
        }
        // Comes before the notice, so that observers who read ButtonOn find the new state.
        SetButtonOn(!ButtonOn);
        if (ButtonCtrl is not null)
        {
            IsTouchLocked = false;
            Tell(ButtonComponentState.ButtonFire);
        }
    }

    public virtual void OnButtonCancel()
    {
        ShowPressed(false);
        if (ButtonCtrl is not null)
        {
            IsTouchLocked = false;
            Tell(ButtonComponentState.ButtonCancel);
        }
    }

    /// <summary>Between two notices it is idle.</summary>
    public override void NotifyObservers(object argument)
    {
        base.NotifyObservers(argument);
        // Reset only after the observers have run, as they may read the state. One of them may
        // also have destroyed the button, which leaves ButtonCtrl null here.
        ButtonCtrl?.CurrentButtonState = ButtonComponentState.ButtonIdle;
    }

    protected override void OnFirstFrame()
    {
        if (!Initialized)
        {
            SetButtonOn(ButtonOn);
        }
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        ButtonCtrl?.UnregisterTouchComponent();
        (ButtonCtrl, AnimatedSprite, Sprite, IconSprite, ButtonFireSFX, ButtonIsDownSFX) = (null, null, null, null, null, null);
    }

    private void Tell(ButtonComponentState state)
    {
        if (ButtonCtrl is not null)
        {
            ButtonCtrl.CurrentButtonState = state;
            NotifyObservers(state);
        }
    }

    private void ShowPressed(bool isPressed)
    {
        // A button that is on does not change under the finger. One that is off takes the on look
        // at the press and the off look at release or cancel, while ButtonOn itself stays false.
        if (UseButtonPressState && !ButtonOn)
        {
            Show(isPressed, SwitchIconOnButtonPress);
        }
    }

    private void Show(bool isOn, bool withIcon)
    {
        // A living AnimatedSprite takes over completely, and the two sprite names are then not
        // used.
        if (Alive(AnimatedSprite))
        {
            AnimatedSprite.Play(isOn ? ButtonOnAnimationId : ButtonOffAnimationId);
        }
        else
        {
            Switch(Sprite, isOn ? ButtonOnSpriteName : ButtonOffSpriteName);
        }
        if (withIcon)
        {
            Switch(IconSprite, isOn ? ButtonOnIconSpriteName : ButtonOffIconSpriteName);
        }
    }

    private static void Switch(RodedSprite sprite, string name)
    {
        // A missing name leaves the current picture in place, so either look can go without one.
        if (Alive(sprite) && !string.IsNullOrEmpty(name))
        {
            sprite.SwitchSprite(name);
        }
    }
}
