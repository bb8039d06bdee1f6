using System;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Objects;
using ZARQ.Entity;
using ZARQ.WorldObjects;

namespace ZARQ.Progression;

/// <summary>Takes the player to what has been won and reveals it there.</summary>
public abstract class BaseItemPayoff : SceneComponent
{
    public const int VIRTUAL_CAMERA_ON_PRIORITY = 100;
    public const string PAY_OFF_END_DELAY_TIMER_ID = "PayOffEndSequenceTimerDelay";

    [Authored]
    protected VirtualCamera m_VirtualCamera;

    [Authored]
    protected Transform m_VirtualCaneraLookAt;

    protected List<LockedItemController> m_ActiveItemPayoffs = [];

    public bool IsPlaying => false;

    /// <summary>The pup is taken to the item.</summary>
    public bool MoveCharacter { get; set; } = true;

    /// <summary>What the item is covered with before it shows itself.</summary>
    public abstract Material PayoffRevealMaterial { get; }

    public virtual void Initialize(ItemProgressionService itemProgressionService)
    {
    }

    public virtual void Dispose()
    {
    }

    public virtual void UpdatePayoff(float deltaTime)
    {
    }

    public virtual void LateUpdatePayoff(float deltaTime)
    {
    }

    /// <summary>Without an item it is a super treat to be eaten. The end is told once, with the id of the prize.</summary>
    public virtual void StartPayoff(LockedItemEntityData entity, Action<string> onPayoffComplete, bool isCollectedSuperTreat)
    {
    }

    protected virtual void CacheEntityData(LockedItemEntityData entity)
    {
    }

    protected virtual void EndPayOff()
    {
    }

    protected virtual void SetupCamera()
    {
    }

    protected virtual void SetRewardTelemetryData(LockBadgeController badge)
    {
    }

    protected virtual void TryHideLoadingScreen()
    {
    }

    protected virtual void OnLoadingScreenHidden()
    {
    }

    protected void TriggerEndPayoff()
    {
    }

    protected void TeleportCharacter()
    {
    }

    protected void OnTeleportDone()
    {
    }
}
