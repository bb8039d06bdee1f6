using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Lets treats burst out of a place and gives each a spot around it to land on.</summary>
public sealed class PupTreatSpawner
{
    public Transform[] CustomEndAnchor => null;

    /// <summary>Until the first treat of the latest burst is there.</summary>
    public bool IsInstantiatingTreats { get; set; }

    public void Initialize(Transform parent, Transform spawnAnchor, eRewardValueType rewardValueType, Transform[] customEndAnchors, string telemetryReason, string telemetryReasonDetails)
    {
    }

    public void Initialize(Transform parent, Transform spawnAnchor, eRewardValueType rewardValueType, Transform[] customEndAnchors, WorldObject emittingObject)
    {
    }

    public void SpawnTreats(int count)
    {
    }

    public void SetSuperTreatIndex()
    {
    }

    public void SetTreatProperties(WorldObject treat, bool forceRefreshData, bool dynamicallySpawn)
    {
    }
}
