using System.Collections.Generic;
using Engine.Objects;
using Roded.Types;
using ZARQ.Characters;
using ZARQ.Services;
using ZARQ.Services.Core;
using ZARQ.Zones;

namespace ZARQ.WorldObjects;

/// <summary>A figure in the town that waits to be dressed. A pup that bumps into it is taken to the place for that.</summary>
public class DressupIdleBehaviour : WorldObjectBehavior
{
    [Authored]
    protected string m_IntroHintVO = "";

    /// <summary>Finds the figure that is dressed instead of this one.</summary>
    [Authored, TypeSafeEnum(typeof(eWorldObjectTag))]
    protected string m_ActivityTag = eWorldObjectTag.NONE;

    /// <summary>The activity is named in this behaviour, not found by its tag.</summary>
    [Authored]
    protected bool _overrideDressupActivity;

    [Authored]
    protected WorldObject _dressupWO;

    private CharacterHintPopupController m_CharacterHintPopupController;
    private BaseDressupController m_DressupController;

    // A pup that is stopped has arrived, and may have bumped into it as well.
    private bool m_IsLeaving;

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        m_CharacterHintPopupController = CurrentWorldObject?.GetController<CharacterHintPopupController>();
        m_DressupController = CurrentWorldObject?.GetController<BaseDressupController>();
    }

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        m_IsLeaving = false;
        IfAlive(m_CharacterHintPopupController)?.Show();
        m_DressupController.UpdateDressupVisual();
    }

    public override void OnWithinZone(ZoneDetectionCasterController caster)
    {
        base.OnWithinZone(caster);
        if (caster.Character is { IsCurrentCharacter: true } && !m_DressupController.IsDecorationComplete)
        {
            VOController.TryPlayPerSessionVO(m_IntroHintVO, 1, VOController.eVOSession.GLOBAL);
        }
    }

    public override void OnCollisionReceived(List<WorldObjectCollisionHandler.sCollisionData> collisions)
    {
        base.OnCollisionReceived(collisions);
        if (Pup is { IsCurrentCharacter: true })
        {
            TriggerBehavior();
        }
    }

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        IfAlive(m_CharacterHintPopupController)?.Hide(snap: false);
        if (m_IsLeaving || !Alive(Locator.Get<CharacterService>()?.CurrentCharacter) || Locator.Get<LoadingScreenService>() is not { IsLoadingScreenShowingOrShown: false } screens)
        {
            return;
        }
        m_IsLeaving = true;
        Locator.Get<UIService>()?.HideAll(snap: false);
        DressupVisit.StopPup(m_DressupController);
        screens.ShowLoadingScreen(LoadingScreenService.BONE_SWIPE_LOADING_SCREEN, OnLoadingScreenShown);
    }

    protected virtual void OnLoadingScreenShown()
    {
        var figure = _overrideDressupActivity ? _dressupWO : WorldObjectService.GetFirstWorldObjectWithTag(m_ActivityTag);
        if (!Alive(m_DressupController) || IfAlive(figure)?.GetController<BaseDressupController>() is not { } dressed)
        {
            // The loading screen must be hidden here, even if the figure was unloaded with its area meanwhile.
            m_IsLeaving = false;
            DressupVisit.FreePup(IfAlive(m_DressupController));
            Locator.Get<UIService>()?.ShowDefaults(snap: false);
            Locator.Get<LoadingScreenService>()?.HideLoadingScreen();
            return;
        }
        (m_DressupController.IsTriggeringDressup, m_DressupController.IsActivityCompleted) = (true, false);
        dressed.ReturnController = m_DressupController;
        DressupVisit.MovePup(dressed.CharacterSpawnAnchor);
        // The visit is over, and the figure in the town goes on.
        if (IsOnSameState)
        {
            CurrentWorldObject.ForceEndCurrentState();
        }
        figure.ForceEndCurrentState();
        // Only now the figure has its own shot: the camera doesn't glide there across the whole mountain.
        Locator.Get<SandboxCameraService>()?.ResetBrain();
    }
}

/// <inheritdoc/>
public class SnowmanIdleBehaviour : DressupIdleBehaviour;

/// <inheritdoc/>
public class DinoStatueIdleBehaviour : DressupIdleBehaviour;
