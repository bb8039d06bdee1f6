using Engine.Objects;
using Engine.Sound;
using Roded.Audio;

namespace Roded.UI;

/// <summary>Lets a button be heard.</summary>
public sealed class SoundButtonEffect : ZUIButtonEffect
{
    [Authored]
    private SoundClip _pressedSoundEffect;

    [Authored]
    private SoundClip _releasedSoundEffect;

    public SoundClip PressedSoundEffect
    {
        get => _pressedSoundEffect;
        set => _pressedSoundEffect = value;
    }

    public SoundClip ReleasedSoundEffect
    {
        get => _releasedSoundEffect;
        set => _releasedSoundEffect = value;
    }

    protected override void OnButtonPressed(IZUIButton button) => PlaySoundEffect(_pressedSoundEffect);

    protected override void OnButtonReleased(IZUIButton button) => PlaySoundEffect(_releasedSoundEffect);

    private static void PlaySoundEffect(SoundClip clip)
    {
        if (Alive(clip))
        {
            AudioManager.Instance?.PlayUISFX(clip, playOneShot: true);
        }
    }
}
