using System.Linq;
using Engine.Objects;
using Roded.Types;
using ZARQ.Services;
using ZARQ.Services.Core;

namespace ZARQ.WorldObjects;

/// <summary>Ends the dressing behind a loading screen: the figure in the town wears the result, and the pup is back there.</summary>
public class DressupActivityEndBehaviour : WorldObjectBehavior
{
    /// <summary>The behaviour that shows the loading screen, in the same state.</summary>
    [Authored, Needed]
    protected LoadingScreenBehaviour m_LoadingScreenBehaviour;

    /// <summary>Finds the figures in the town.</summary>
    [Authored, TypeSafeEnum(typeof(eWorldObjectTag))]
    protected string m_WorldObjectTagSandbox = eWorldObjectTag.NONE;

    private BaseDressupController m_DressupController;

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        m_DressupController = CurrentWorldObject?.GetController<BaseDressupController>();
    }

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        m_LoadingScreenBehaviour.OnScreenStatusChanged += OnLoadingScreenShown;
        AtEnd(() => m_LoadingScreenBehaviour.OnScreenStatusChanged -= OnLoadingScreenShown);
    }

    protected virtual void OnLoadingScreenShown()
    {
        var isComplete = m_DressupController.IsDecorationComplete;
        var host = m_DressupController.ReturnController;
        var inTown = Alive(host) ? Locator.Get<WorldObjectService>()?.GetWorldObjectsWithTag(m_WorldObjectTagSandbox).FirstOrDefault(one => one.GetController<BaseDressupController>() == host) : null;
        if (Alive(inTown))
        {
            m_DressupController.PlayedLastPartVO = false;
            if (isComplete)
            {
                host.TransferCompletedActivityDetails(m_DressupController);
            }
            if (host.IsTriggeringDressup)
            {
                host.IsTriggeringDressup = false;
                DressupVisit.MovePup(host.CharacterSpawnAnchor);
                inTown.ForceEndCurrentState();
            }
        }
        else
        {
            // The host's area has gone meanwhile. Nobody stays behind the screen.
            DressupVisit.FreePup(host);
            Locator.Get<UIService>()?.ShowDefaults(snap: false);
            Locator.Get<LoadingScreenService>()?.HideLoadingScreen();
        }
        m_DressupController.ResetCurrentDecorations();
        CurrentWorldObject?.ForceEndCurrentState();
    }
}

/// <inheritdoc/>
public class SnowmanActivityEndBehaviour : DressupActivityEndBehaviour;
