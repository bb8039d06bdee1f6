using Engine.Objects;
using ZARQ.WorldObjects;

namespace ZARQ.Assets;

/// <summary>Tells the behaviour that lays an endless track where the newest piece ends.</summary>
public sealed class SpawnObjectAssetAction : AssetAction
{
    /// <summary>Off, it forgets the end instead.</summary>
    [Authored]
    private bool m_AssignToController;

    /// <summary>The part of the piece that marks its end.</summary>
    [Authored]
    private string m_LastObjectName = "EndSegmentVisual";

    [Authored]
    private CameraSpawnObjectController m_SpawnController;

    public override void TriggerAction(BaseAssetAnchor anchor)
    {
        if (Alive(m_SpawnController) && Alive(anchor) && anchor.AssetObject is { } placed && placed.GetComponent<AssetVisual>() is { } visual
            && visual.GetAllAssetsOnObject(m_LastObjectName) is [var end, ..])
        {
            m_SpawnController.LastSpawnObjectVisual = m_AssignToController ? end.SceneObject : null;
        }
    }
}
