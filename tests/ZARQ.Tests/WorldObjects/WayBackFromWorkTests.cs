/*
 * Brings a character to the moment after a finished job, when it cannot be moved yet, and checks
 * who sets it free. The constructor does the shared part and makes sure of that state; each test
 * then interrupts it in its own way.
 */
using Engine.Assets;
using Engine.Objects;
using ZARQ.Characters;
using ZARQ.Tests.Characters;
using ZARQ.WorldObjects;

namespace ZARQ.Tests.WorldObjects;

/// <summary>Who has done a job is brought back to where it stood, and is nobody's then.</summary>
public sealed class WayBackFromWorkTests : MeadowTest
{
    private readonly WorldObject _job;

    public WayBackFromWorkTests()
    {
        Write("Job.template.json", """
            {
              "components": [{ "type": "WorldObjectInteractionController", "CanReplayInteraction": true, "OnCancelCharacterAnchor": "Out" }],
              "states": [{ "name": "Waits" }], "children": [{ "name": "Out", "at": [5, 0, 5] }]
            }
            """);
        Begin();
        Run(30);
        _job = Instantiate(Resources.Load<SceneObject>("Job")).GetComponent<WorldObject>();
        _job.Initialize();
        _job.GetController<WorldObjectInteractionController>().StartInteraction();
        Run(60);
        _job.GetController<WorldObjectInteractionController>().OnInteractionDone();
        Run(5);
        Assert.Equal(eCharacterStateID.NOT_MOVABLE, State);
    }

    [Fact]
    public void It_is_free_also_when_the_thing_goes_with_its_area_meanwhile()
    {
        // Nothing else would end the way back once the job has gone, so disposing of it must free
        // the character.
        _job.Dispose();
        Run(2);
        Assert.Equal(eCharacterStateID.IDLE, State);
    }

    [Fact]
    public void A_ride_that_has_taken_it_meanwhile_keeps_it()
    {
        Current.Carried.Take(this, null);
        // If the way back still had a say, it would turn the state to IDLE within this time and
        // take the character from the ride.
        Run(90);
        Assert.Equal(eCharacterStateID.MOVE_BY_OTHER, State);
    }
}
