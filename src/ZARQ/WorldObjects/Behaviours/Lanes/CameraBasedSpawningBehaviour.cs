using System;
using System.Collections.Generic;
using Engine.Assets;
using Engine.Numbers;
using Engine.Objects;
using Roded.Debugging;
using ZARQ.Assets;

namespace ZARQ.WorldObjects;

/// <summary>
/// Lays an endless row of pieces, each where the one before it ends, as the camera moves on, and removes those that are left behind.
/// Derived classes decide when.
/// </summary>
public class CameraBasedSpawningBehaviour : WorldObjectBehavior
{
    /// <summary>One piece of the row.</summary>
    public sealed class CameraSpawnObject
    {
        /// <summary>Out of everybody's sight until it knows its place.</summary>
        public const float INIT_SPAWN_POS_MULTIPLIER = 10000;

        public AssetReference AssetReference { get; init; }

        public AssetHandle<SceneObject> Handle { get; internal set; }

        public SceneObject Asset { get; internal set; }

        public CameraSpawnObjectController CameraSpawnObjectController { get; internal set; }

        internal WorldObject WorldObject { get; set; }
    }

    [Authored]
    protected Transform m_SpawnAnchor;

    /// <summary>Chooses each next piece.</summary>
    [Authored]
    protected AddressableSelector m_SpawnablesAddressableSelector;

    [Authored]
    protected bool m_SpawnFirstObjectOnTrigger = true;

    /// <summary>The first piece; empty to choose it like the others.</summary>
    [Authored]
    private AssetReference _firstSpawnObjectReference;

    /// <summary>The anchor comes to lie in the middle of the first pieces.</summary>
    [Authored]
    protected bool m_MoveSpawnAnchorBeforeBufferSpawn = true;

    /// <summary>The number of pieces that are laid at once after the first.</summary>
    [Authored]
    protected int m_FollowingObjectBufferCount = 3;

    /// <summary>The state ends as soon as those pieces are there.</summary>
    [Authored]
    protected bool m_EndStateOnFirstSpawn = true;

    /// <summary>The same, for a state that goes on: one that ends takes its pieces away.</summary>
    [Authored]
    private WorldObjectBehavior _triggerOnFirstSpawn;

    protected bool m_IsRunning;

    // Only one piece is loaded at a time.
    private bool m_Spawning;
    private bool m_FirstSpawn;
    private Action<CameraSpawnObject> m_OnObjectSpawned;
    private Action<CameraSpawnObject> m_OnObjectDespawned;

    public event Action<CameraSpawnObject> OnObjectSpawned { add => Handlers.AddOnce(ref m_OnObjectSpawned, value); remove => m_OnObjectSpawned -= value; }

    public event Action<CameraSpawnObject> OnObjectDespawned { add => Handlers.AddOnce(ref m_OnObjectDespawned, value); remove => m_OnObjectDespawned -= value; }

    /// <summary>Since the row began.</summary>
    public int ObjectsSpawned { get; private set; }

    /// <summary>The oldest first.</summary>
    public List<CameraSpawnObject> SpawnedObjects { get; } = [];

    public override void UpdateBehaviour(float deltaTime)
    {
        if (!m_IsRunning)
        {
            return;
        }
        base.UpdateBehaviour(deltaTime);
        UpdateEndVisualsOfAllSpawnObjects();
        if (!m_Spawning && GetLatestSpawnObject() is { } newest && Alive(newest.CameraSpawnObjectController))
        {
            CheckSpawningLimits(newest);
        }
        RemovalCheck();
    }

    public override void ActivateBehavior()
    {
        m_IsRunning = true;
        base.ActivateBehavior();
    }

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        m_IsRunning = false;
        ClearAllSpawnedObjects();
    }

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        if (m_SpawnFirstObjectOnTrigger)
        {
            (m_FirstSpawn, ObjectsSpawned) = (true, 0);
            IfAlive(m_SpawnablesAddressableSelector)?.ResetSelector();
            SpawnNewObject(_firstSpawnObjectReference is { IsKeyValid: true } ? _firstSpawnObjectReference : null);
        }
    }

    /// <summary>The place of the next piece.</summary>
    public Vector3 GetSpawnPosition()
        => GetLatestSpawnObject() is { } newest && IfAlive(IfAlive(newest.CameraSpawnObjectController)?.EndLimit) is { } end ? end.Position : m_SpawnAnchor.Position;

    /// <summary>Null when none lies there.</summary>
    public CameraSpawnObject GetLatestSpawnObject() => SpawnedObjects is [.., var newest] ? newest : null;

    public CameraSpawnObject GetFirstSpawnObject() => SpawnedObjects is [var oldest, ..] ? oldest : null;

    public void RemoveSpawnedObject(CameraSpawnObject piece)
    {
        Guard.Raise(m_OnObjectDespawned, piece);
        Destroy(piece.Asset);
        if (piece.Handle is { IsValid: true })
        {
            piece.Handle.Release();
        }
        SpawnedObjects.Remove(piece);
    }

    public void ClearAllSpawnedObjects()
    {
        ObjectsSpawned = 0;
        m_Spawning = false;
        foreach (var piece in SpawnedObjects.ToArray())
        {
            RemoveSpawnedObject(piece);
        }
        IfAlive(m_SpawnablesAddressableSelector)?.ResetSelector();
    }

    public void RemovalCheck()
    {
        if (GetFirstSpawnObject() is { } oldest && Alive(oldest.CameraSpawnObjectController))
        {
            CheckRemovalLimits(oldest);
        }
    }

    /// <summary>Shows the end of the row only on the last piece.</summary>
    public void UpdateEndVisualsOfAllSpawnObjects()
    {
        for (var i = SpawnedObjects.Count - 1; i > 0; i--)
        {
            if (IfAlive(SpawnedObjects[i - 1].CameraSpawnObjectController) is { EndVisualUpdated: false } before && IfAlive(SpawnedObjects[i].CameraSpawnObjectController) is { InstantiationCompleted: true })
            {
                before.UpdateVisualsOnNewObjectSpawn();
            }
        }
    }

    /// <param name="reference">Null lets the selector choose.</param>
    protected virtual void SpawnNewObject(AssetReference reference)
    {
        reference ??= IfAlive(m_SpawnablesAddressableSelector)?.GetAssetReference();
        if (reference is null || !Alive(m_SpawnAnchor))
        {
            return;
        }
        var piece = new CameraSpawnObject { AssetReference = reference };
        m_Spawning = true;
        piece.Handle = reference.InstantiateAsync(m_SpawnAnchor);
        piece.Handle.Completed += _ => OnInstantiated(piece);
    }

    /// <summary>Takes the oldest piece away if it is left behind.</summary>
    protected virtual void CheckRemovalLimits(CameraSpawnObject oldest)
    {
    }

    /// <summary>Lays another piece if the newest comes into sight.</summary>
    protected virtual void CheckSpawningLimits(CameraSpawnObject newest)
    {
    }

    private void OnInstantiated(CameraSpawnObject piece)
    {
        piece.Asset = piece.Handle.Result;
        if (!m_IsRunning || !Alive(piece.Asset))
        {
            // The row was given up while this one was on its way.
            Destroy(piece.Asset);
            m_Spawning = false;
            return;
        }
        piece.Asset.Transform.SetPose(Vector3.One * CameraSpawnObject.INIT_SPAWN_POS_MULTIPLIER, m_SpawnAnchor.Rotation);
        piece.WorldObject = piece.Asset.GetComponent<WorldObject>();
        if (!Alive(piece.WorldObject))
        {
            Devorni.LogError("WorldObject", $"Asset with key {piece.AssetReference.Guid} has no WorldObject on the root object");
            Destroy(piece.Asset);
            m_Spawning = false;
            return;
        }
        piece.WorldObject.TryInitialize();
        piece.CameraSpawnObjectController = piece.Asset.GetComponent<CameraSpawnObjectController>();
        piece.WorldObject.Transform.Position = GetSpawnPosition();
        IfAlive(piece.CameraSpawnObjectController)?.SpawnBehaviour = this;
        SpawnedObjects.Add(piece);
        ObjectsSpawned++;
        m_Spawning = false;
        Guard.Raise(m_OnObjectSpawned, piece);
        if (m_FirstSpawn)
        {
            GoOnWithBuffer(piece);
        }
    }

    private void GoOnWithBuffer(CameraSpawnObject piece)
    {
        if (ObjectsSpawned < m_FollowingObjectBufferCount + 1)
        {
            if (m_MoveSpawnAnchorBeforeBufferSpawn && Alive(piece.CameraSpawnObjectController))
            {
                m_SpawnAnchor.LocalPosition -= piece.CameraSpawnObjectController.LocalMidPoint;
            }
            SpawnNewObject(null);
            return;
        }
        m_FirstSpawn = false;
        IfAlive(_triggerOnFirstSpawn)?.TriggerBehavior();
        EndStateIf(m_EndStateOnFirstSpawn);
    }
}
