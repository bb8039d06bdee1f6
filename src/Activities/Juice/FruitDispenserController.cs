using Engine.Assets;
using Engine.Objects;
using Roded.Debugging;
using Roded.Extensions;

namespace ZARQ.WorldObjects;

/// <summary>Holds a fruit, always of the same kind, which returns to it after use.</summary>
public class FruitDispenserController : WorldObjectBaseController, ILockable
{
    private const string SPAWN_ANIMATION_TRIGGER = "Spawn";
    private const string OFF_ANIMATION_TRIGGER = "Off";

    [Authored]
    private AssetReference m_FruitAssetReference = new();

    /// <summary>The place of the fruit.</summary>
    [Authored, Needed]
    private Transform m_SpawnAnchor;

    private WorldObject m_FruitWorldObject;
    private AssetHandle<SceneObject> m_FruitLoadingHandle;

    [AliveOrNull]
    public WorldObject Fruit => m_FruitWorldObject;

    [AliveOrNull]
    public FruitController FruitController => Fruit?.GetController<FruitController>();

    public override void Initialize(WorldObject worldObject)
    {
        base.Initialize(worldObject);
        TryCreateFruit();
        worldObject.GetController<LockedItemController>()?.RegisterLockable(this);
    }

    public override void Dispose()
    {
        WorldObject?.GetController<LockedItemController>()?.UnRegisterLockable(this);
        if (m_FruitLoadingHandle is not null)
        {
            m_FruitLoadingHandle.Completed -= OnFruitLoaded;
            m_FruitLoadingHandle.Release();
        }
        (m_FruitLoadingHandle, m_FruitWorldObject) = (null, null);
        base.Dispose();
    }

    public virtual void OnUnlockPayoffComplete() => SpawnFruit();

    /// <summary>The fruit appears in its place.</summary>
    public void SpawnFruit()
    {
        if (Fruit is not { } fruit)
        {
            Devorni.LogError("[FruitDispenser] Cannot spawn fruits! Not loaded yet!", this);
            return;
        }
        fruit.Transform.SetParent(m_SpawnAnchor);
        fruit.Transform.SetIdentity();
        SetTrigger(SPAWN_ANIMATION_TRIGGER);
    }

    public void TurnOffSpawnEffects() => SetTrigger(OFF_ANIMATION_TRIGGER);

    private void TryCreateFruit()
    {
        if (m_FruitLoadingHandle is null)
        {
            m_FruitLoadingHandle = m_FruitAssetReference.InstantiateAsync(m_SpawnAnchor);
            m_FruitLoadingHandle.Completed += OnFruitLoaded;
        }
    }

    private void OnFruitLoaded(AssetHandle<SceneObject> handle)
    {
        handle.Completed -= OnFruitLoaded;
        m_FruitWorldObject = IfAlive(handle.Result)?.GetComponent<WorldObject>();
        SpawnFruit();
    }

    private void SetTrigger(string trigger) => WorldObject?.GetController<AnimationController>()?.SetTrigger(trigger);
}

/// <summary>An empty dispenser that waits for its fruit.</summary>
public sealed class FruitDispenserRespawnBehaviour : WorldObjectBehavior
{
    [AliveOrNull]
    private FruitDispenserController Dispenser => CurrentWorldObject?.GetController<FruitDispenserController>();

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        if (Dispenser?.FruitController is { } fruit)
        {
            fruit.OnUsedForSmoothie += OnFruitUsed;
            AtEnd(() => fruit.OnUsedForSmoothie -= OnFruitUsed);
        }
    }

    private void OnFruitUsed(FruitController fruit)
    {
        Dispenser?.SpawnFruit();
        fruit.GoBackToDispenser();
        CurrentWorldObject?.ForceEndCurrentState();
    }
}
