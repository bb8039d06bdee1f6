/*
 * Keeps the scene's list of players and, on the first frame, sets each player's vehicle onto its
 * current path at the place where it stands. The manager created last is reachable through a
 * static reference, which is cleared when that manager is destroyed and before the first scene.
 */
using System.Collections.Generic;
using System.Linq;
using Engine.Frame;
using Engine.Objects;

namespace Roded.Gameplay.Tracks;

/// <summary>Puts all that drive on the tracks of a scene onto their paths when it begins.</summary>
public class PlayerManager : SceneComponent
{
    private static PlayerManager s_instance;

    [Authored]
    private List<Player> _players = [];

    public static bool IsInstanceNull => !Alive(s_instance);

    /// <summary>The manager of the scene, or null.</summary>
    [AliveOrNull]
    public static PlayerManager Instance => IfAlive(s_instance);

    public List<Player> Players => _players;

    [AliveOrNull]
    public Player FirstPlayer => IfAlive(_players.FirstOrDefault());

    protected override void OnCreated()
    {
        base.OnCreated();
        s_instance = this;
    }

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        foreach (var player in _players)
        {
            // A dead player or one without a vehicle is passed over, so the others are still
            // placed.
            if (IfAlive(player)?.Vehicle is { } vehicle)
            {
                vehicle.InitPosition(vehicle.CurrentTrackPath, vehicle.Transform.Position);
            }
        }
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        // A newer manager may have taken the reference by now, and it must keep it.
        if (s_instance == this)
        {
            s_instance = null;
        }
    }

    [StartHook(StartMoment.BeforeFirstScene)]
    private static void Forget() => s_instance = null;
}
