using Engine.Numbers;
using Engine.Paths;
using ZARQ.Characters;
using ZARQ.Characters.Animation;
using ZARQ.Services;

namespace ZARQ.Progression;

/// <summary>The pups that aren't being played come to see what was in the gift, and cheer. They stay there until somebody needs them.</summary>
internal static class PayoffGuests
{
    private const float FurthestFromPlace = 1;

    // To the right of the pup that opened the gift, and behind it: beside the new thing, never before it.
    private static readonly Vector3[] s_places = [new(7.4f, 0, 0), new(-3.6f, 0, 1.6f), new(11, 0, 1.6f), new(-2.6f, 0, 6), new(10, 0, 6.4f), new(3.6f, 0, 9.5f)];

    /// <summary>While nobody can see it.</summary>
    public static void Gather(Character host)
    {
        if (Locator.Get<CharacterService>() is not { } characters)
        {
            return;
        }
        var next = 0;
        foreach (var guest in characters.Characters)
        {
            if (!IsFree(guest))
            {
                continue;
            }
            while (next < s_places.Length)
            {
                var place = host.Transform.Position + s_places[next++];
                if (PathWorld.Nearest(place, FurthestFromPlace, out var ground))
                {
                    var turn = place.X < host.Transform.Position.X + s_places[0].X / 2 ? 160 : 200;
                    guest.Transform.SetPose(ground, Quaternion.FromEuler(new Vector3(0, turn, 0)));
                    characters.OverrideSerializedData(guest.CharacterName, ground, guest.Transform.Euler);
                    break;
                }
            }
        }
    }

    public static void Cheer()
    {
        foreach (var guest in Locator.Get<CharacterService>()?.Characters ?? [])
        {
            if (IsFree(guest) && guest.IsVisible)
            {
                guest.GetCharacterController<CharacterAnimationController>()?.TriggerAnimationEvent(eAnimationEvent.SANDBOX_ACTIVITY_PAYOFF);
            }
        }
    }

    private static bool IsFree(Character guest) => Alive(guest) && guest.SceneObject.ActiveInHierarchy && guest.CurrentStateID == eCharacterStateID.INACTIVE;
}
