using System.Collections.Generic;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using Engine.Screen.Controls;
using ZARQ.Characters;
using ZARQ.GameScene;
using ZARQ.Utilities;

namespace ZARQ.Yard;

/// <summary>Lies behind all buttons and takes what is meant for the world: touch a pup to choose it, the ground to send it there.</summary>
public sealed class YardTaps : SceneComponent, IPointerPress
{
    private const int CompanionPriority = 20;

    private readonly RayHit[] _hits = new RayHit[8];

    [Authored]
    private YardPup _chosen;

    /// <summary>Shows for a moment where the pup is going.</summary>
    [Authored]
    private YardMark _mark;

    /// <summary>Goes along with the chosen pup, once it has somewhere to go.</summary>
    [Authored]
    private VirtualCamera _companion;

    /// <summary>Answers when the finger comes down: small ones stay long and slide about before they leave.</summary>
    public void OnPointerDown(PointerEvent pointer)
    {
        if (Picture.MainCamera is not { } camera)
        {
            return;
        }
        var count = Queries.Ray(camera.ScreenToRay(pointer.Position), _hits, 200);
        System.Array.Sort(_hits, 0, count, s_nearest);
        if (count == 0)
        {
            IfAlive(_mark)?.AnswerSky();
        }
        for (var i = 0; i < count; i++)
        {
            var touched = _hits[i].Collider;
            if (i == 0)
            {
                Scenes.FindComponents<YardPup>().ForEach(pup => pup.LookAt(_hits[0].Point));
            }
            if (touched.GetComponentInParent<YardPup>() is { } pup)
            {
                Choose(pup);
                pup.Greet();
                Accompany();
                return;
            }
            if (touched.GetComponentInParent<YardVehicle>() is { } vehicle)
            {
                if (vehicle.Touch() is { } driver)
                {
                    Choose(driver);
                    Accompany();
                }
                return;
            }
            if (touched.GetComponentInParent<YardToy>() is { } toy)
            {
                toy.Touch();
                if (toy.CallsPup)
                {
                    Send(_hits[i].Point);
                }
                return;
            }
            if (!touched.IsTrigger)
            {
                Send(_hits[i].Point);
                return;
            }
        }
    }

    public void OnPointerUp(PointerEvent pointer)
    {
    }

    private static readonly IComparer<RayHit> s_nearest = Comparer<RayHit>.Create(static (a, b) => a.Distance.CompareTo(b.Distance));

    private void Choose(YardPup pup)
    {
        if (pup != _chosen)
        {
            var previous = Alive(_chosen) ? _chosen.Name : CharacterName.NONE;
            _chosen = pup;
            BoneSwipeLoadingScreen.CurrentCharacter = pup.Name;
            CharacterChangeGameEvent.SendEvent(CharacterChangeGameEvent.eChangePointType.FREE_GAME_PLAY, previous, pup.Name);
        }
    }

    // Goes over to whoever was chosen, unless all are still in the picture.
    private void Accompany()
    {
        if (Alive(_companion) && _companion.Priority == CompanionPriority)
        {
            _companion.Follow = _companion.LookAt = Alive(_chosen.Vehicle) ? _chosen.Vehicle.Transform : _chosen.Transform;
        }
    }

    private void Send(Vector3 place)
    {
        if (Alive(_chosen))
        {
            _chosen.GoTo(place);
            if (Alive(_companion))
            {
                _companion.Priority = CompanionPriority;
                Accompany();
            }
        }
        IfAlive(_mark)?.Show(place);
    }
}
