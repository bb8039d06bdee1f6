using Engine.Assets;
using Roded.Saving;
using ZARQ.Ftux;

namespace ZARQ.Tests.Ftux;

/// <summary>Where a lesson goes on after it was broken off.</summary>
public sealed class FtuxControllerTests : GameTest
{
    public FtuxControllerTests()
    {
        SaveManager.PrewarmInstance();
        Write("Lesson.template.json", """
            {
              "components": [{
                "type": "BaseFtuxController", "m_FtuxType": "HARBOR_VALE", "m_CurrentFtuxStepSaveKey": "Step", "m_FirstFtuxStep": "BENCHMARK", "m_CompletedFtuxStep": "COMPLETED_HARBOR_VALE",
                "m_SavableFtuxSteps": ["BENCHMARK", "FIRST_BIRD_HOUSE", "FIRST_BROKEN_BENCH"],
                "m_States": [{ "type": "FtuxMoveTutorialState", "name": "FIRST_BIRD_HOUSE" }, { "type": "FtuxMoveTutorialState", "name": "BIRD_HOUSE_SHOW_SEQUENCE" }, { "type": "FtuxMoveTutorialState", "name": "FIRST_BROKEN_BENCH" }, { "type": "FtuxCompletedState", "name": "COMPLETED_HARBOR_VALE" }]
              }]
            }
            """);
    }

    [Theory]
    [InlineData(null, eFtuxStep.BENCHMARK)]
    [InlineData(eFtuxStep.FIRST_BIRD_HOUSE, eFtuxStep.FIRST_BIRD_HOUSE)]
    [InlineData(eFtuxStep.BIRD_HOUSE_SHOW_SEQUENCE, eFtuxStep.FIRST_BROKEN_BENCH)]
    [InlineData(eFtuxStep.FIRST_HERO_MISSION, eFtuxStep.COMPLETED_HARBOR_VALE)]
    [InlineData(eFtuxStep.DINO_GATE, eFtuxStep.COMPLETED_HARBOR_VALE)]
    public void It_goes_on_at_the_next_step_where_one_can(eFtuxStep? saved, eFtuxStep expected)
    {
        if (saved is { } step)
        {
            SaveManager.Instance.Save("Step", (int)step, true);
        }
        Assert.Equal(expected, MakeLesson().CurrentFTUXStep);
    }

    [Fact]
    public void Only_steps_where_one_can_go_on_are_saved()
    {
        var lesson = MakeLesson();
        lesson.Initialize(null);
        lesson.SetState(nameof(eFtuxStep.FIRST_BIRD_HOUSE));
        lesson.SetState(nameof(eFtuxStep.BIRD_HOUSE_SHOW_SEQUENCE));
        Assert.Equal((eFtuxStep.BIRD_HOUSE_SHOW_SEQUENCE, (int)eFtuxStep.FIRST_BIRD_HOUSE), (lesson.CurrentFTUXStep, SaveManager.Instance.Load("Step", 0)));
        // For this time only.
        lesson.TrySetAsInitialStep(eFtuxStep.FIRST_BROKEN_BENCH);
        Assert.Equal((int)eFtuxStep.FIRST_BIRD_HOUSE, SaveManager.Instance.Load("Step", 0));
    }

    [Fact]
    public void A_lesson_can_be_left_out_once()
    {
        var lesson = MakeLesson();
        Assert.Equal((true, false, true), (lesson.SkipFtux(), lesson.SkipFtux(), lesson.IsFtuxDone));
    }

    [Fact]
    public void One_that_was_broken_off_at_a_step_that_is_gone_comes_to_its_end()
    {
        var lesson = MakeLesson();
        lesson.Initialize(null);
        BaseFtuxController completed = null;
        lesson.OnFtuxCompleted += ended => completed = ended;
        lesson.StartContext();
        Assert.Equal(lesson, completed);
        Assert.Contains(Complaints, static complaint => complaint.Contains("no step BENCHMARK"));
    }

    private static BaseFtuxController MakeLesson() => Instantiate(Resources.Load<BaseFtuxController>("Lesson"));
}
