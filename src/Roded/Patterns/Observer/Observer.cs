using System.Collections.Generic;
using Engine.Objects;

namespace Roded.Patterns.Observer;

/// <summary>A component that hears from the subjects that content lists for it.</summary>
public class Observer : SceneComponent, IObserver
{
    public List<Subject> SubjectsList;

    protected override void OnFirstFrame() => RegisterSubjectsList();

    protected override void OnDestroyed()
    {
        SubjectsList?.Clear();
        SubjectsList = null;
    }

    public virtual void OnNotify(ISubject subject, object argument)
    {
    }

    public virtual void RegisterSubjectsList() => SubjectsList.RegisterAll(this);
}
