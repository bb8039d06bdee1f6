using System.Collections.Generic;

namespace Roded.Patterns.Observer;

/// <summary>A component that observes others and is observed itself; most screens and managers are.</summary>
public class SubjectObserver : Subject, IObserver
{
    public List<Subject> SubjectsList = [];

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        SubjectsList?.Clear();
        SubjectsList = null;
    }

    protected override void OnFirstFrame() => RegisterSubjectsList();

    public virtual void OnNotify(ISubject subject, object argument)
    {
    }

    public virtual void RegisterSubjectsList() => SubjectsList.RegisterAll(this);
}

internal static class SubjectsListExtensions
{
    public static void RegisterAll(this List<Subject> subjects, IObserver observer)
    {
        foreach (var subject in subjects ?? [])
        {
            if (Alive(subject))
            {
                subject.RegisterObserver(observer);
            }
        }
    }
}
