using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen.Pages;
using Roded.Workshop;
using ZARQ.EditorTools;
using ZARQ.GameScene;
using ZARQ.Services;
using ZARQ.Utilities;

namespace ZARQ.Debugging;

/// <summary>Draws the borders of areas and the stored paths onto the town, for people who build it.</summary>
public sealed class SandboxAreasEditorScene : EditorScene
{
    private const float Height = 0.3f;

    // Areas are written on a map, whose up is the world's north.
    private static readonly Matrix s_map = Matrix.Place(Vector3.Up * Height, Quaternion.FromEuler(90, 0, 0), Vector3.One);

    private static bool m_AlwaysDrawActualSizeColliders;

    private readonly List<SandboxAreaBounds> m_SandboxAreaBounds = [];

    /// <summary>Switched on in the game's tab of the developers' window.</summary>
    public static bool AlwaysDrawActualSizeColliders { get => m_AlwaysDrawActualSizeColliders; set => m_AlwaysDrawActualSizeColliders = value; }

    protected override void OnGui()
    {
        if (!m_AlwaysDrawActualSizeColliders || Dashboard.IsOpen)
        {
            m_SandboxAreaBounds.Clear();
            return;
        }
        if (m_SandboxAreaBounds.Count == 0)
        {
            m_SandboxAreaBounds.AddRange(Scenes.FindComponents<SandboxAreaBounds>());
        }
        Gizmos.Matrix = s_map;
        foreach (var area in m_SandboxAreaBounds)
        {
            if (Alive(area))
            {
                GizmosUtility.DrawPolygonCollider(area.ActualSizeCollider, Color.Yellow);
            }
        }
        // Above the ground that they lie on.
        Gizmos.Matrix = Matrix.Place(Vector3.Up * Height, Quaternion.Identity, Vector3.One);
        Locator.Get<RadarService>()?.DrawGizmos();
    }
}
