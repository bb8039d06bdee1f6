using ZARQ.Characters;
using ZARQ.Progression;
using ZARQ.WorldObjects;

namespace ZARQ.Shots;

/// <summary>
/// Answers a touch as soon as that can be done: while a treat flies to the meter, or the pup is on a ride or gets back from its work, it
/// can't. A child that has chosen something else by then is right.
/// </summary>
internal sealed class LateAnswer
{
    // In seconds: a pup takes up nothing while it gets in or out of its vehicle, as it may right after a ride.
    private const float Settles = 0.12f;

    private WorldObjectTouchableBehavior _touched;

    // In seconds: how long the pup hasn't been busy.
    private float _pupFree;

    /// <param name="touched">Null when it has been answered.</param>
    public void Await(WorldObjectTouchableBehavior touched) => _touched = touched;

    /// <param name="chosen">The thing that was touched last.</param>
    public void Update(WorldObject chosen, Character pup, float deltaTime)
    {
        _pupFree = IfAlive(pup) is { IsCharacterBusy: true } ? 0 : _pupFree + deltaTime;
        if (Alive(_touched) && Alive(IfAlive(pup)?.GetCharacterController<CharacterInteractionController>()?.Work))
        {
            // The pup was on its way there already.
            _touched = null;
        }
        if (_touched is not { } touched || ItemProgressionService.PayoffInProgress(checkTreatReachedMeter: true) || _pupFree < Settles)
        {
            return;
        }
        _touched = null;
        if (Alive(chosen) && Alive(touched) && touched.CurrentWorldObject == chosen && touched.IsOnSameState)
        {
            touched.Context.OnTouchTapped();
        }
    }
}
