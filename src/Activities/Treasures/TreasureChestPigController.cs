using System;
using Engine.Objects;
using ZARQ.EditorTools;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>Wakes an animal in the chest that has states of its own.</summary>
public class TreasureChestPigController : TreasureChestSurpriseController, ISpeaker
{
    /// <summary>In seconds.</summary>
    private const float SHOW_TIME = 2.5f;

    [Authored]
    private WorldObject m_PigWO;

    [Authored]
    private string m_VO = "ZONE_BEACH_TREASURECHEST_BLUBBO";

    private readonly ManualUpdateTimer m_EndTimer = new(0);

    public override void Initialize()
    {
        base.Initialize();
        m_EndTimer.IsHandlingPauseManager = true;
        m_EndTimer.OnDone = OnSurpriseDone;
    }

    public override void UpdateController(float deltaTime) => m_EndTimer.UpdateTimer(deltaTime);

    public override void Show(Action onShowCompleted)
    {
        base.Show(onShowCompleted);
        IfAlive(m_PigWO)?.ForceEndCurrentState();
        m_EndTimer.Start(SHOW_TIME);
        VOController.PlayVoiceOver(m_VO);
    }
}
