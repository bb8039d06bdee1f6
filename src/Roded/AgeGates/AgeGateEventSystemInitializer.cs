/*
 * Sets the event system's first selection for a gate, with an object of its own for the Shape kind
 * and a common one for the other kinds.
 */
using Engine.Objects;
using Engine.Screen.Controls;

namespace Roded.AgeGates;

/// <summary>Chooses what the keys speak to first on a gate's screen.</summary>
public sealed class AgeGateEventSystemInitializer : SceneComponent
{
    [Authored]
    private SceneObject _defaultFirstSelected;

    [Authored]
    private EventSystem _eventSystem;

    [Authored]
    private SceneObject _shapeGateFirstSelected;

    public void Initialize(AgeGateChallengeType challengeType)
    {
        var first = challengeType == AgeGateChallengeType.Shape ? _shapeGateFirstSelected : _defaultFirstSelected;
        if (Alive(_eventSystem))
        {
            _eventSystem.FirstSelected = first;
            // FirstSelected takes even a missing object; the present selection moves only to a
            // live one.
            if (Alive(first))
            {
                _eventSystem.Selected = first;
            }
        }
    }
}
