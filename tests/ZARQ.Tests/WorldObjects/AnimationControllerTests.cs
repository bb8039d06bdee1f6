using Engine.Assets;
using Engine.Motion;
using ZARQ.WorldObjects;

namespace ZARQ.Tests.WorldObjects;

/// <summary>A bird that sings or flies when it is told to.</summary>
public sealed class AnimationControllerTests : GameTest
{
    private readonly Animator _animator;
    private readonly AnimationController _bird;

    public AnimationControllerTests()
    {
        Write("Bird.asset.json", """
            {
              "type": "AnimatorController",
              "Triggers": ["Sing", "Fly"],
              "Layers": [{ "States": [
                { "Name": "Sits", "Transitions": [{ "To": "Sings", "When": "Sing" }, { "To": "Flies", "When": "Fly" }] },
                { "Name": "Sings", "Behaviours": [{ "type": "AnimationStateBehaviour", "m_StateID": "SONG" }], "Transitions": [{ "To": "Sits", "When": "Fly" }] },
                { "Name": "Flies" }
              ] }]
            }
            """);
        (_animator, _bird) = (Make<Animator>("Bird"), Make<AnimationController>());
        _animator.Controller = Resources.Load<AnimatorController>("Bird");
    }

    [Theory]
    [InlineData(true, "Flies")]
    [InlineData(false, "Sings")]
    public void Of_two_triggers_the_later_one_counts_unless_both_are_wanted(bool resetPrevious, string state)
    {
        _bird.SetTrigger("Sing");
        Assert.Equal(0, _animator.GetFloat("Sing"));
        _bird.Animator = _animator;
        _bird.Initialize(null);
        _bird.SetTrigger("Sing");
        _bird.SetTrigger("Fly", resetPrevious);
        _animator.Evaluate(0);
        _animator.Evaluate(1);
        Assert.Equal(state, _animator.GetCurrentState().Name);
    }
}
