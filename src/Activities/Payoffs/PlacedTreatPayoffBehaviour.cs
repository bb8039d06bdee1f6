using System.Collections;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Pays with treats that are lying there already, and adds those that are missing.</summary>
public sealed class PlacedTreatPayoffBehaviour : TreatPayoffBehaviour
{
    [Authored]
    private WorldObject[] m_TreatWOs = [];

    public override void Deserialize(Hashtable data)
    {
        base.Deserialize(data);
        if (!GiveTreats)
        {
            foreach (var treat in m_TreatWOs)
            {
                IfAlive(treat)?.SceneObject.SetActive(false);
            }
        }
    }

    protected override void SpawnTreats()
    {
        UpdateNumTreatToReward(1);
        SetSuperTreatIndex();
        var placed = 0;
        foreach (var treat in m_TreatWOs)
        {
            // Treats that the player has taken meanwhile are gone.
            if (Alive(treat))
            {
                treat.SceneObject.SetActive(true);
                treat.TryInitialize();
                SetTreatProperties(treat, forceRefreshData: true, dynamicallySpawn: false);
                placed++;
            }
        }
        if (placed < m_NumTreatsToReward)
        {
            SpawnTreats(m_NumTreatsToReward - placed);
        }
        LoadAdvertisement();
    }
}
