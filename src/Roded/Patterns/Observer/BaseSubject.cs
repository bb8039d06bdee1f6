using System.Collections.Generic;

namespace Roded.Patterns.Observer;

/// <summary>Keeps the observers of a subject in the order they came.</summary>
public class BaseSubject : ISubject
{
    private int _walks;

    public BaseSubject() => Subject = this;

    /// <summary>Notifies observers in the name of another subject.</summary>
    public BaseSubject(ISubject subject) => Subject = subject;

    protected ISubject Subject { get; }

    protected List<IObserver> ObserverList { get; } = [];

    public virtual void RegisterObserver(IObserver observer)
    {
        if (!ObserverList.Contains(observer))
        {
            ObserverList.Add(observer);
        }
    }

    public virtual void UnregisterObserver(IObserver observer) => ObserverList.Remove(observer);

    /// <summary>
    /// Observers may come and go meanwhile: one that joins is told too; where one leaves that was told already,
    /// the next is passed over this time.
    /// </summary>
    public virtual void NotifyObservers(object argument)
    {
        var sawMissing = false;
        _walks++;
        try
        {
            for (var i = 0; i < ObserverList.Count; i++)
            {
                if (Alive(ObserverList[i]))
                {
                    ObserverList[i].OnNotify(Subject, argument);
                }
                else
                {
                    sawMissing = true;
                }
            }
        }
        finally
        {
            _walks--;
        }
        // Forgets destroyed observers, unless an outer loop still relies on the places in the list.
        if (sawMissing && _walks == 0)
        {
            ObserverList.RemoveAll(static observer => !Alive(observer));
        }
    }
}
