using System;
using Engine.Objects;
using ZARQ.Services;
using ZARQ.Services.Core;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>Shows the loading screen while something changes, or hides it.</summary>
public class LoadingScreenBehaviour : WorldObjectTriggerBehaviour
{
    [Authored]
    private string _LoadingScreenID = LoadingScreenService.BONE_SWIPE_LOADING_SCREEN;

    [Authored]
    private bool m_ShowScreenOnTrigger;

    /// <summary>Counts more than showing.</summary>
    [Authored]
    private bool m_HideScreenOnTrigger;

    /// <summary>The state ends with the timer, even if the screen isn't shown yet.</summary>
    [Authored]
    private bool m_EndStateOnTimerDone;

    [Authored]
    private bool m_EndStateOnScreenStatusChanged;

    /// <summary>Seconds.</summary>
    [Authored]
    private float m_Delay;

    [Authored]
    private WorldObjectBehavior _triggerOnScreenStatusChanged;

    private readonly ManualUpdateTimer m_DelayTimer = new(0);
    private Action m_OnScreenStatusChanged;

    public LoadingScreenBehaviour() => Run(m_DelayTimer, OnDelayDone);

    /// <summary>The loading screen has come, or has gone.</summary>
    public event Action OnScreenStatusChanged { add => Handlers.AddOnce(ref m_OnScreenStatusChanged, value); remove => m_OnScreenStatusChanged -= value; }

    protected override void DoTrigger()
    {
        base.DoTrigger();
        if (m_Delay > 0)
        {
            m_DelayTimer.Start(m_Delay);
        }
        else
        {
            OnDelayDone();
        }
    }

    private void OnDelayDone()
    {
        if (Locator.Get<LoadingScreenService>() is not { } screens)
        {
            return;
        }
        if (m_HideScreenOnTrigger)
        {
            // Nobody sees how the camera comes from where it was.
            Locator.Get<SandboxCameraService>()?.ResetBrain();
            screens.HideLoadingScreen(OnStatusChanged);
        }
        else if (m_ShowScreenOnTrigger)
        {
            screens.ShowLoadingScreen(_LoadingScreenID, OnStatusChanged);
        }
        EndStateIf(m_EndStateOnTimerDone);
    }

    private void OnStatusChanged()
    {
        Guard.Raise(m_OnScreenStatusChanged);
        EndStateIf(m_EndStateOnScreenStatusChanged);
        IfAlive(_triggerOnScreenStatusChanged)?.TriggerBehavior();
    }
}
