using Engine;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Characters;
using ZARQ.Services;

namespace ZARQ.Toys;

/// <summary>A figure beside the road. When it is touched, a vehicle comes and takes it along.</summary>
public sealed class PassengerToy : Toy
{
    // In metres.
    private const float Near = 5;

    // In seconds.
    private const float Patience = 7;

    /// <summary>The figure that rides along; a child of this object.</summary>
    [Authored]
    private SceneObject _figure;

    private Passenger _passenger;
    private float _waits;

    public override void Touch()
    {
        base.Touch();
        _waits = Alive(_passenger) ? 0 : Patience;
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        _figure.SetActive(!Alive(_passenger));
        if (_waits <= 0)
        {
            return;
        }
        _waits -= Clock.Delta;
        if (Locator.Get<CharacterService>()?.CurrentCharacter is { IsOnFoot: false } pup && pup.CurrentStateID == eCharacterStateID.IDLE
            && Vector3.Distance(pup.Transform.Position, Transform.Position) < Near)
        {
            _waits = 0;
            // The passenger is a copy, as the toy's area may be unloaded during the ride.
            _passenger = Life.Instantiate(_figure, _figure.Transform.Position, _figure.Transform.Rotation, pup.Transform.Parent).AddComponent<Passenger>();
            _passenger.Join(pup);
            Locator.Get<SandboxCameraService>()?.Spotlight.LetPupLookRound();
        }
    }
}
