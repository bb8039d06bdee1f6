using System.Collections.Generic;
using System.Linq;
using Roded.Patterns.Observer;

namespace Roded.Tests.Patterns;

public sealed class ObserverTests : RodedTest
{
    private readonly List<string> _heard = [];

    [Fact]
    public void Observers_hear_in_the_order_they_came_and_once()
    {
        var subject = Make<Subject>();
        var first = new Ear(this, "first");
        subject.NotifyObservers("nobody");
        subject.RegisterObserver(first);
        subject.RegisterObserver(new Ear(this, "second"));
        subject.RegisterObserver(first);
        subject.NotifyObservers("hello");
        subject.UnregisterObserver(first);
        subject.UnregisterObserver(first);
        subject.NotifyObservers("again");
        Assert.Equal(["first hello", "second hello", "second again"], _heard);
    }

    [Fact]
    public void One_that_leaves_while_it_is_told_hides_the_next_and_one_that_joins_is_told()
    {
        var subject = new BaseSubject();
        var ears = new[] { "a", "b", "c" }.Select(name => new Ear(this, name)).ToArray();
        ears[0].Then = () => subject.UnregisterObserver(ears[0]);
        ears[2].Then = () => subject.RegisterObserver(new Ear(this, "d"));
        foreach (var ear in ears)
        {
            subject.RegisterObserver(ear);
        }
        subject.NotifyObservers(1);
        Assert.Equal(["a 1", "c 1", "d 1"], _heard);
    }

    [Fact]
    public void Components_register_with_their_subjects_when_they_start_and_are_passed_over_when_gone()
    {
        var subject = Make<Subject>();
        var observers = new[] { Make<Listener>(), Make<Listener>() };
        foreach (var observer in observers)
        {
            observer.SubjectsList = [null, subject];
        }
        subject.NotifyObservers("early");
        Frames(1);
        Destroy(observers[0].SceneObject);
        subject.NotifyObservers("late");
        Assert.Empty(observers[0].Heard);
        Assert.Equal([(subject, "late")], observers[1].Heard);
    }

    private sealed class Ear(ObserverTests test, string name) : IObserver
    {
        public System.Action Then;

        public void OnNotify(ISubject subject, object argument)
        {
            test._heard.Add($"{name} {argument}");
            Then?.Invoke();
        }
    }

    private sealed class Listener : SubjectObserver
    {
        public List<(ISubject, object)> Heard { get; } = [];

        public override void OnNotify(ISubject subject, object argument) => Heard.Add((subject, argument));
    }
}
