/*
 * Puts the question for a rating on the screen and holds voiceovers for as long as it is open. The
 * view hides its stars when it is created and moves the message to NewPosition; what it pauses on
 * opening, it resumes on closing. RateThisAppPromptStars tints its images when it is given a
 * style, and hides its own object when created.
 */
using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;
using Roded.Audio;
using Roded.Audio.Voiceovers;
using Roded.UI;
using Roded.UI.Styles;
using Roded.UI.Views.Dialogs;

namespace Roded.Ratings;

/// <summary>The question for a rating; nobody speaks while it is read.</summary>
public sealed class RateThisAppView : DialogPromptView
{
    public SceneObject StarsContainer;

    public SceneObject Message;

    /// <summary>Where the message stands without the stars.</summary>
    public Vector3 NewPosition;

    /// <summary>
    /// Keeps the state found at opening, so that closing resumes only what this view has paused,
    /// even if the setting changes in between.
    /// </summary>
    private bool _wasVoiceoverEnabled;

    protected override void OnCreated()
    {
        base.OnCreated();
        if (Alive(StarsContainer))
        {
            StarsContainer.SetActive(false);
            // A view with a stars container needs a message as well.
            Message.Transform.Position = NewPosition;
        }
    }

    protected override void OnViewOpened()
    {
        base.OnViewOpened();
        _wasVoiceoverEnabled = AudioManager.Instance?.IsVOEnabled == true;
        if (_wasVoiceoverEnabled)
        {
            AudioManager.Instance.PauseVOSFX();
            VoiceoverManager.Instance?.Pause();
        }
    }

    protected override void OnViewClosed()
    {
        base.OnViewClosed();
        if (_wasVoiceoverEnabled)
        {
            AudioManager.Instance?.ResumeVOSFX();
            VoiceoverManager.Instance?.Resume();
        }
    }
}

/// <summary>Stars in the colour of the style.</summary>
public sealed class RateThisAppPromptStars : SceneComponent, IZUIStylable
{
    [Authored]
    private List<ZUIImage> _images = [];

    private ZUIStyleResource _style;

    public ZUIStyleResource Style
    {
        set
        {
            _style = value;
            // Without a living style the images keep their tint.
            if (Alive(_style))
            {
                _images.ForEach(image => image.FadeTint(_style.PrimaryColor, 0));
            }
        }
    }

    protected override void OnCreated() => SceneObject.SetActive(false);
}
