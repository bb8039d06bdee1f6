using System.Collections.Generic;
using System.Globalization;
using Engine;
using Engine.Numbers;
using Engine.Objects;
using Roded.Audio;
using Roded.Gameplay.Tracks;
using Roded.Types;
using ZARQ.Racing;
using ZARQ.Services;
using ZARQ.UI;
using BuildInfo = Roded.Debugging.BuildInfo;

namespace ZARQ.WorldObjects;

/// <summary>Puts the player onto a track that is laid while one drives, sets its speed, or takes it off again.</summary>
public sealed class DynamicTrackPathBehaviour : WorldObjectBehavior
{
    /// <summary>The tag of the object with the track, if it isn't its own.</summary>
    [Authored, TypeSafeEnum(typeof(eWorldObjectTag))]
    private string m_DynamicTrackControllerTag = eWorldObjectTag.NONE;

    /// <summary>Speed and score are those of the track.</summary>
    [Authored]
    private bool m_UseMinigameSettings = true;

    /// <summary>Says how many there are to collect.</summary>
    [Authored]
    private bool m_SetUIMaxScoreOnInitialize;

    [Authored]
    private UIBehaviour m_BehaviourToSet;

    [Authored]
    private eUICommand m_UICommand = eUICommand.MINIGAME_TREAT_COUNTER_MAX_SCORE;

    [Authored]
    private int m_Score = -1;

    [Authored]
    private bool m_AttachToTrack;

    [Authored]
    private bool m_DetachFromTrack;

    [Authored]
    private bool m_SetPlayerSpeed;

    /// <summary>Onto a way of its own that leads to the track.</summary>
    [Authored]
    private bool m_AttachDynamicPath;

    /// <summary>The speed in metres a second; below 0 for no change.</summary>
    [Authored]
    private float m_PlayerSpeed = -1;

    [Authored]
    private TrackPath m_Path;

    /// <summary>Animations for the ride, one of which is chosen.</summary>
    [Authored]
    private List<VehicleCharacterAnimation> m_RandomTrackAnimations = [];

    private WorldObjectDynamicTrackController m_DynamicTrackController;

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        m_DynamicTrackController = CurrentWorldObject?.GetController<WorldObjectDynamicTrackController>();
        if (!Alive(m_DynamicTrackController) && m_DynamicTrackControllerTag != eWorldObjectTag.NONE.Value)
        {
            m_DynamicTrackController = WorldObjectService.GetFirstWorldObjectWithTag(m_DynamicTrackControllerTag)?.GetController<WorldObjectDynamicTrackController>();
        }
        if (m_SetUIMaxScoreOnInitialize && Alive(m_BehaviourToSet))
        {
            var score = m_UseMinigameSettings && IfAlive(m_DynamicTrackController)?.MinigameSettings is { } settings ? settings.CompletionScore : m_Score;
            m_BehaviourToSet.ChangeUICommand(m_UICommand, score.ToString(CultureInfo.InvariantCulture), updateUI: false);
        }
    }

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        if (!Alive(m_DynamicTrackController))
        {
            if (BuildInfo.IsDevelopmentBuild)
            {
                EngineLog.Error(string.Format("No WorldObjectDynamicTrackController setup on {0} WO", CurrentWorldObject?.SceneObject.Name));
            }
            return;
        }
        if (m_AttachToTrack)
        {
            m_DynamicTrackController.StartPlayerOnTrack();
        }
        if (m_DetachFromTrack)
        {
            m_DynamicTrackController.DetachPlayer();
        }
        if (m_SetPlayerSpeed)
        {
            m_DynamicTrackController.SetPlayerVelocity(m_UseMinigameSettings && m_DynamicTrackController.MinigameSettings is { } settings ? settings.PlayerSpeed : m_PlayerSpeed);
        }
        if (m_AttachDynamicPath && m_DynamicTrackController.AttachPlayerToDynamicTrack(m_Path) && m_RandomTrackAnimations.Count > 0)
        {
            var animation = m_RandomTrackAnimations[SharedRandom.Range(0, m_RandomTrackAnimations.Count)];
            m_DynamicTrackController.TriggerVehicleAnimation(animation);
            if (!string.IsNullOrEmpty(animation.AnimationSFX) && !AudioManager.IsInstanceNull)
            {
                AudioManager.Instance.PlaySFX(animation.AnimationSFX, volume: 1);
            }
        }
    }
}
