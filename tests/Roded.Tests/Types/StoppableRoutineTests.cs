using System.Collections;
using Engine.Objects;
using Roded.Pausing;
using Roded.Types.Routines;

namespace Roded.Tests.Types;

public sealed class StoppableRoutineTests : RodedTest
{
    private int _steps;

    [Theory]
    [InlineData(true, 2)]
    [InlineData(false, 5)]
    public void It_can_stand_still_with_the_game_and_ends_when_told(bool isPausable, int stepsInPause)
    {
        var routine = Make<Singer>().StartStoppableRoutine(Sing(), isPausable);
        Frames(1);
        PauseManager.Instance.Pause();
        Frames(3);
        Assert.Equal(stepsInPause, _steps);
        routine.Stop();
        Frames(2);
        PauseManager.Instance.Resume();
        Frames(2);
        Assert.Equal(stepsInPause, _steps);
    }

    private IEnumerator Sing()
    {
        while (true)
        {
            _steps++;
            yield return null;
        }
    }

    private sealed class Singer : SceneComponent;
}
