using Engine.Objects;
using ZARQ.Utilities;
using ZARQ.WorldObjects;

namespace ZARQ.Minigames.GRIQ;

/// <summary>Blubbo, who uses the water cannon as a shower.</summary>
public sealed class GRIQObstacleBlubbo : GRIQObstacle
{
    private const float WASH_DURATION = 1.034f;
    private const float CALLOUT_DELAY = 4;
    private const string IDLE_TRIGGER = "Idle";
    private const string CALLOUT_TRIGGER = "Callout";
    private const string SPLASH_TRIGGER = "Splash";

    [Authored, Needed]
    private AnimationController m_AnimationController;

    /// <summary>Blubbo's line until he is washed; the next field is his line while he is washed.</summary>
    [Authored]
    private string m_CalloutVO = "";

    /// <inheritdoc cref="m_CalloutVO"/>
    [Authored]
    private string m_SplashVO = "";

    private readonly ManualUpdateTimer m_WashTimer = new(WASH_DURATION) { IsHandlingPauseManager = true };
    private readonly ManualUpdateTimer m_CalloutTimer = new(CALLOUT_DELAY) { IsHandlingPauseManager = true };

    public override void Initialize()
    {
        base.Initialize();
        m_AnimationController.Initialize(null);
        m_WashTimer.OnDone = () => m_AnimationController.SetTrigger(IDLE_TRIGGER);
        m_CalloutTimer.OnDone = () => Act(CALLOUT_TRIGGER, m_CalloutVO);
    }

    public override void TryPlayAnimation()
    {
        base.TryPlayAnimation();
        m_AnimationController.SetTrigger(IDLE_TRIGGER);
    }

    public override void OnSpawn()
    {
        base.OnSpawn();
        m_CalloutTimer.Start();
    }

    public override void OnDespawn()
    {
        base.OnDespawn();
        m_CalloutTimer.Stop();
        m_WashTimer.Stop();
    }

    public override void ManualUpdate(float deltaTime)
    {
        base.ManualUpdate(deltaTime);
        m_WashTimer.UpdateTimer(deltaTime);
        m_CalloutTimer.UpdateTimer(deltaTime);
    }

    /// <summary>He sings for as long as there is water.</summary>
    public override void Wash()
    {
        m_CalloutTimer.Stop();
        if (!m_WashTimer.IsStarted)
        {
            Act(SPLASH_TRIGGER, m_SplashVO);
        }
        m_WashTimer.Start();
    }

    public override void Dispose()
    {
        base.Dispose();
        m_WashTimer.Stop();
        m_CalloutTimer.Stop();
        (m_WashTimer.OnDone, m_CalloutTimer.OnDone) = (null, null);
        IfAlive(m_AnimationController)?.Dispose();
    }

    private void Act(string trigger, string line)
    {
        m_AnimationController.SetTrigger(trigger);
        VOController.PlayVoiceOver(line);
    }
}
