using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Assets;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen.Pages;
using Roded.Gameplay.Tracks;
using ZARQ.Racing;

namespace ZARQ.Debugging;

/// <summary>Lets developers drive over any piece of track: those that stand in the scene, or one of a folder by itself.</summary>
public sealed class TrackPage : DeveloperPage
{
    private const float Width = 180;
    private const float Height = 28;

    /// <summary>The folder of the pieces that can be chosen.</summary>
    [Authored]
    private string m_Folder = "";

    [Authored]
    private Transform m_Place;

    [Authored]
    private TestControls m_Controls;

    [Authored]
    private VirtualCamera m_Camera;

    private List<string> m_Pieces = [];

    /// <summary>Shows a piece instead of the current one.</summary>
    public void Show(string path)
    {
        foreach (var old in m_Place.Children.ToArray())
        {
            DestroyNow(old.SceneObject);
        }
        Instantiate(Resources.Load<SceneObject>(path), m_Place);
        Begin();
    }

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        m_Pieces = m_Folder.Length > 0 ? [.. Resources.PathsIn(m_Folder)] : [];
        Begin();
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (m_Controls.Player.Vehicle is not { } vehicle)
        {
            return;
        }
        m_Camera.WorldUp = vehicle.Transform.Up;
        // Round and round, or from its start again.
        if (vehicle.CurrentTrackPath is null)
        {
            Begin();
        }
    }

    protected override void OnGui()
    {
        for (var i = 0; i < m_Pieces.Count; i++)
        {
            if (Gui.Button(new Rect(10, 110 + i * Height, Width, Height), m_Pieces[i][(m_Pieces[i].LastIndexOf('/') + 1)..]))
            {
                Show(m_Pieces[i]);
            }
        }
    }

    private void Begin()
    {
        var pieces = m_Place.SceneObject.GetComponentsInChildren<TrackPieceComponent>();
        if (pieces.Count == 0)
        {
            return;
        }
        var (first, last) = (pieces[0].PathGenerator, pieces[^1].PathGenerator);
        TrackPathHelper.StitchAllTracks(new()
        {
            m_Tracks = pieces,
            m_IsLooping = pieces.Count > 1 && Vector3.Distance(first.AverageStartAnchorPosition, last.AverageEndAnchorPosition) < 0.5f,
            m_PathIds = [.. Enum.GetValues<DoublePathGenerator.ePathID>()],
        });
        var vehicle = m_Controls.Player.Vehicle;
        var start = first.LeftPath.StartAnchor.Transform;
        vehicle.Transform.SetPose(start.Position, start.Rotation * Quaternion.FromEuler(0, 180, 0));
        vehicle.InitPosition(first.LeftPath, start.Position);
        m_Controls.Accelerate();
        m_Camera.IsCut = true;
    }
}
