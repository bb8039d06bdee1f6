using System;
using System.Linq;
using Engine.Numbers;
using Engine.Paths;
using Engine.Physics;
using ZARQ.Characters;
using ZARQ.Characters.Animation;
using ZARQ.Services;
using ZARQ.Worlds;

namespace ZARQ.Progression;

/// <summary>Brings one of the other pups to the celebration, to look into the gift and cheer. More pups would hide the gift.</summary>
internal static class PayoffGuests
{
    private const float FurthestFromPlace = 1;
    private const float RoomForPup = 1.5f;

    private static readonly Collider[] s_inTheWay = new Collider[1];

    // From the pup that opened the gift, if that stands to the left of the new thing: beyond the thing, and behind the pup. Never before the thing.
    private static readonly Vector3[] s_places = [new(7.4f, 0, 0), new(-3.6f, 0, 1.6f), new(11, 0, 1.6f)];

    /// <summary>While nobody can see it.</summary>
    /// <param name="thing">Where the new thing stands. The wider it is, the further beside it the host has arrived.</param>
    public static void Gather(Character host, Vector3 thing)
    {
        if (Locator.Get<CharacterService>() is not { } characters || Locator.Get<SandboxAreaService>()?.CurrentWorldType is not { } world)
        {
            return;
        }
        var toThing = thing.X - host.Transform.Position.X;
        var side = toThing < 0 ? -1 : 1;
        var further = Math.Max(0, 2 * Math.Abs(toThing) - s_places[0].X);
        var places = s_places.Select(place => host.Transform.Position + place with { X = side * (place.X > 0 ? place.X + further : place.X) }).Where(IsFree);
        var guests = GameConstants.Characters[GameConstants.AvailableCharactersKey].Where(name => GameConstants.IsFromWorld(name, world) && characters.HasCharacter(name) && characters.MayComeAndGo(name) && !IsCarrying(characters, name));
        foreach (var (guest, place) in guests.Zip(places).Take(1))
        {
            PathWorld.Nearest(place, FurthestFromPlace, out var ground);
            // To the south, where the camera is, and a little towards the thing.
            characters.MoveWaitingCharacter(guest, ground, new Vector3(0, place.X < thing.X ? 160 : 200, 0));
        }
    }

    public static void Cheer()
    {
        foreach (var guest in Locator.Get<CharacterService>()?.Characters ?? [])
        {
            if (IsWaiting(guest) && guest.IsVisible)
            {
                guest.GetCharacterController<CharacterAnimationController>()?.TriggerAnimationEvent(eAnimationEvent.SANDBOX_ACTIVITY_PAYOFF);
            }
        }
    }

    // It would bring that along: the top of a bench, for instance, to a place from which nobody fetches it.
    private static bool IsCarrying(CharacterService characters, CharacterName name)
        => characters.Characters.Any(pup => Alive(pup) && pup.CharacterName == name && pup.GetCharacterController<BasePickupController>() is { AreSlotsFull: true });

    private static bool IsFree(Vector3 place)
        => PathWorld.Nearest(place, FurthestFromPlace, out var ground)
            && Queries.OverlapSphere(ground + Vector3.Up * RoomForPup, RoomForPup, s_inTheWay, LayerConstants.LayerMasks.OBSTACLES) == 0;

    private static bool IsWaiting(Character pup) => Alive(pup) && pup.SceneObject.ActiveInHierarchy && pup.CurrentStateID == eCharacterStateID.INACTIVE;
}
