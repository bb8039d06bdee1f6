using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen;
using Roded.Audio;
using ZARQ.Characters;

namespace ZARQ.GameScene;

/// <summary>Swipes over the picture in the colours of the pup that is being played.</summary>
public class BoneSwipeLoadingScreen : AnimationLoadingScreen
{
    private const string TransitionSound = "ZARQ_UI_Transition";

    [Authored]
    private List<Graphic> m_Backgrounds = [];

    [Authored]
    private Dictionary<CharacterName, Color> m_Colours = [];

    /// <summary>Whose colours come next.</summary>
    public static CharacterName CurrentCharacter { get; set; } = CharacterName.DORVO;

    protected override void StartShowSequence()
    {
        if (m_Colours.TryGetValue(CurrentCharacter, out var color) || m_Colours.TryGetValue(CharacterName.DORVO, out color))
        {
            m_Backgrounds.ForEach(background => background.Color = color);
        }
        AudioManager.Instance?.PlayUISFX(TransitionSound);
        base.StartShowSequence();
    }

    protected override void StartHideSequence()
    {
        AudioManager.Instance?.PlayUISFX(TransitionSound);
        base.StartHideSequence();
    }
}
