using System;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using ZARQ.Characters;
using ZARQ.Services;
using ZARQ.Worlds;

namespace ZARQ.Ftux;

/// <summary>The barricades that block a road on the first day, until Lirra flies off with them.</summary>
public sealed class FTUXBarricades : SceneComponent
{
    private const string MAIN_CAMERA_TRACK_NAME = "MainCamera";
    private const string LIRRA_WINCH_TRACK_NAME = "LirraWinch";
    private const float LIRRA_MOVE_TO_NAVMESH_DURATION = 0.5f;
    private const float HighestAboveGround = 10;

    /// <summary>Carries Lirra while the timeline moves it.</summary>
    [Authored, Needed]
    private Transform m_LirraAnchor;

    /// <summary>The place from which the current pup watches.</summary>
    [Authored, Needed]
    private Transform m_DorvoAnchor;

    [Authored, Needed]
    private TimelinePlayer m_UnlockSequence;

    private Action m_OnDone;
    private Tween m_LirraToNavMeshTweener;

    [AliveOrNull]
    private static Character Lirra => Locator.Get<CharacterService>()?.GetCharacter(CharacterID.LirraInVehicle);

    /// <param name="onDone">Called when Lirra is back on the ground.</param>
    public void PlaySequence(Action onDone)
    {
        SetupSequence();
        m_OnDone = onDone;
        m_UnlockSequence.Stopped += OnSequenceStopped;
        m_UnlockSequence.Play();
    }

    /// <summary>Puts both pups where the sequence begins.</summary>
    public void SetupSequence()
    {
        m_UnlockSequence.Bind(MAIN_CAMERA_TRACK_NAME, Locator.Get<SandboxCameraService>()?.CameraBrain);
        if (Locator.Get<CharacterService>()?.CurrentCharacter is { } pup && pup.GetCharacterController<NavigationController>() is { } navigation)
        {
            navigation.EnableNavAgent(false);
            pup.PutAt(m_DorvoAnchor.Position, m_DorvoAnchor.Rotation);
            navigation.EnableNavAgent(true);
        }
        if (Lirra is { } lirra)
        {
            lirra.Carried.Take(this, m_LirraAnchor);
            (lirra.Transform.LocalPosition, lirra.Transform.LocalRotation) = (Vector3.Zero, Quaternion.Identity);
            if (lirra.GetCharacterController<LirraWinchPickupController>() is { } winch)
            {
                winch.SetAlwaysAnimate(true);
                m_UnlockSequence.Bind(LIRRA_WINCH_TRACK_NAME, winch.WinchObject);
            }
        }
    }

    public void ClearCallbacks()
    {
        m_OnDone = null;
        IfAlive(m_UnlockSequence)?.Stopped -= OnSequenceStopped;
    }

    protected override void OnDestroyed()
    {
        ClearCallbacks();
        m_LirraToNavMeshTweener?.Kill();
        base.OnDestroyed();
    }

    // The place itself, if there is no ground below.
    private static Vector3 FindGround(Vector3 place)
        => Queries.Ray(new Ray(place, Vector3.Down), out var ground, HighestAboveGround, LayerConstants.LayerMasks.TERRAIN) ? ground.Point : place;

    private void OnSequenceStopped(TimelinePlayer sequence)
    {
        m_UnlockSequence.Stopped -= OnSequenceStopped;
        m_LirraToNavMeshTweener?.Kill();
        if (Lirra is { } lirra)
        {
            m_LirraToNavMeshTweener = lirra.Transform.TweenPosition(FindGround(lirra.Transform.Position), LIRRA_MOVE_TO_NAVMESH_DURATION).OnCompleted(OnLanded);
        }
        else
        {
            OnLanded();
        }
    }

    private void OnLanded()
    {
        m_LirraToNavMeshTweener = null;
        if (Lirra is { } lirra)
        {
            lirra.GetCharacterController<LirraWinchPickupController>()?.SetAlwaysAnimate(false);
            lirra.Carried.GiveBack(this, eCharacterStateID.INACTIVE);
        }
        var done = m_OnDone;
        m_OnDone = null;
        done?.Invoke();
    }
}
