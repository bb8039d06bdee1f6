using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using Roded.Patterns;
using Roded.Touches;
using ZARQ.Services;
using ZARQ.Touches;

namespace ZARQ.Characters;

/// <summary>Hands the touches on a pup to the form that was touched.</summary>
public class CharacterTouchHandler : BaseTouchHandler
{
    // In metres: the pup is never in the way of things further behind it.
    private const float HIDES_WITHIN = 12;

    private readonly RayHit[] m_Hits = new RayHit[16];
    private Character m_Character;

    // In games that are only about running, a touch on a pup means the ground behind it.
    private bool IsOnlyInTheWay
        => m_Character is { } pup && Alive(pup) && (pup.IsCurrentCharacter || pup.Carried.IsHeld) && Locator.Get<InteractionService>()?.OnlyAllowed is { IsHeld: true, Value.Count: 0 };

    /// <summary>Held by rides on which a finger means the way, also where the pup covers it.</summary>
    public Holds LetsFingersThrough { get; } = new();

    public void Initialize(Character character)
    {
        Initialize();
        m_Character = character;
    }

    public override void Dispose()
    {
        base.Dispose();
        m_Character = null;
    }

    public override bool OnTouchBegan(TouchEvent touch)
    {
        if (LetsFingersThrough.IsHeld || IsOnlyInTheWay || HidesWhatIsMeant(touch) || !base.OnTouchBegan(touch))
        {
            return false;
        }
        if (m_Character is { } pup && (pup.IsCurrentCharacter ? !pup.IsCharacterBusy : Locator.Get<CharacterService>() is { CanSwapCharacters: false }))
        {
            // The pup is the one that is played, or pups can't be changed now.
            TouchManager.Existing?.Refuse(TouchHandler);
        }
        return true;
    }

    protected override void HandleTouchBegan()
    {
        base.HandleTouchBegan();
        IfAlive(m_Character)?.OnTouchBegan(m_CurrentTouchEvent);
    }

    protected override void HandleTouchMoved()
    {
        base.HandleTouchMoved();
        IfAlive(m_Character)?.OnTouchMoved(m_CurrentTouchEvent);
    }

    protected override void HandleTouchEnded()
    {
        base.HandleTouchEnded();
        IfAlive(m_Character)?.OnTouchEnded(m_CurrentTouchEvent);
    }

    protected override void HandleTouchTapped()
    {
        base.HandleTouchTapped();
        IfAlive(m_Character)?.OnTouchTapped(m_CurrentTouchEvent);
    }

    // The played pup is always in the middle of the picture, and covers things behind it. A touch on the pup means such a thing
    // when the finger is on the foot of the thing.
    private bool HidesWhatIsMeant(TouchEvent touch)
    {
        if (m_Character is not { IsCurrentCharacter: true, IsCharacterBusy: false } || Locator.Get<SandboxCameraService>()?.MainCamera is not { } camera
            || TouchManager.Existing?.PreviousTouchHits.TryGetValue(touch.FingerId, out var touched) != true)
        {
            return false;
        }
        if (Locator.Get<HintService>()?.Dots?.IsMeant(touch.Position) is true)
        {
            return true;
        }
        var eye = camera.Transform.Position;
        var finger = camera.ScreenToRay(touch.Position).Direction;
        var distance = DistanceInPicture(this);
        return touched.Exists(hit => IfAlive(hit.ColliderTransform)?.GetComponent<WorldObjectTouchReceiver>() is { IsHandlingTouch: true } thing
            && Vector3.Distance(thing.Transform.Position, Transform.Position) < HIDES_WITHIN
            && (DistanceInPicture(thing) < distance || Covers(eye, MiddleOf(thing))));

        float DistanceInPicture(SceneComponent seen) => Vector3.Distance(finger, (MiddleOf(seen) - eye).Normalized);
        static Vector3 MiddleOf(SceneComponent seen) => seen.GetComponent<Collider>().Bounds.Center;
    }

    private bool Covers(Vector3 eye, Vector3 middle)
    {
        var way = middle - eye;
        var count = Queries.Ray(new Ray(eye, way.Normalized), m_Hits, way.Length);
        for (var i = 0; i < count; i++)
        {
            if (m_Hits[i].Collider.SceneObject == SceneObject)
            {
                return true;
            }
        }
        return false;
    }
}
