using System.Collections.Generic;
using Engine.Frame;
using Engine.Objects;
using Engine.Screen;
using Roded.Audio;
using Roded.Sprites;
using ZARQ.Characters;
using ZARQ.Worlds;

namespace ZARQ.GameScene;

/// <summary>Swipes over the picture in the colours of the pup that is being played, with its face.</summary>
public class BoneSwipeLoadingScreen : AnimationLoadingScreen
{
    private const string TransitionSound = "ZARQ_UI_Transition";

    [Authored]
    private List<Graphic> m_Backgrounds = [];

    [Authored]
    private CharacterUIDefinition m_Colours;

    [Authored]
    private RodedSprite _face;

    /// <summary>One sound for each coming and each going, however often they are asked for.</summary>
    [Authored]
    private bool m_PlayNextSFXOnShow = true;

    /// <summary>The pup whose colours and face the next screen has.</summary>
    public static CharacterName CurrentCharacter { get; set; } = CharacterName.DORVO;

    protected override void StartShowSequence()
    {
        var pup = CurrentCharacter == CharacterName.NONE ? CharacterName.DORVO : CurrentCharacter;
        if (Alive(m_Colours))
        {
            var color = m_Colours.GetBaseColor(pup);
            m_Backgrounds.ForEach(background => background.Color = color);
        }
        IfAlive(_face)?.SwitchSprite(GameConstants.GetColourName(pup) + "_Up");
        PlaySound(isComing: true);
        base.StartShowSequence();
    }

    protected override void StartHideSequence()
    {
        base.StartHideSequence();
        PlaySound(isComing: false);
    }

    [StartHook(StartMoment.BeforeFirstScene)]
    private static void Forget() => CurrentCharacter = CharacterName.DORVO;

    private void PlaySound(bool isComing)
    {
        if (m_PlayNextSFXOnShow == isComing)
        {
            AudioManager.Instance?.PlayUISFX(TransitionSound);
            m_PlayNextSFXOnShow = !isComing;
        }
    }
}
