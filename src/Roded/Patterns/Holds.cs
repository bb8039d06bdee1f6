using System;
using System.Collections.Generic;

namespace Roded.Patterns;

/// <summary>Where something borrowed is given back.</summary>
public interface IHolds
{
    /// <summary>Whoever holds nothing gives nothing back.</summary>
    void GiveBack(object owner);
}

/// <summary>
/// Something shared that several may borrow at once. It is held while anybody who is still there holds it: whoever gives
/// back what he has borrowed takes nothing from the others. Of their values that of the newest owner counts. Who waits for
/// something to end says so when he takes it: then it comes back also if nobody tells him.
/// </summary>
/// <param name="changed">Told whenever somebody has taken it or given it back.</param>
public class Holds<T>(Action changed = null) : IHolds
{
    private readonly List<(object Owner, T Value, Func<bool> Lasts)> _owners = [];

    public bool IsHeld
    {
        get
        {
            ForgetMissing();
            return _owners.Count > 0;
        }
    }

    /// <summary>The default when nobody holds it.</summary>
    public T Value => IsHeld ? _owners[^1].Value : default;

    public IReadOnlyList<(object Owner, T Value, Func<bool> Lasts)> Owners => _owners;

    public bool IsHeldBy(object owner) => IndexOf(owner) >= 0;

    /// <summary>The default for who holds nothing.</summary>
    public T ValueOf(object owner) => IndexOf(owner) is >= 0 and var index ? _owners[index].Value : default;

    /// <summary>Who holds it already stays as old as he was.</summary>
    /// <param name="lasts">It comes back as soon as this no longer holds; without it, only when the owner gives it back or goes.</param>
    public void Take(object owner, T value, Func<bool> lasts = null)
    {
        ArgumentNullException.ThrowIfNull(owner);
        if (IndexOf(owner) is >= 0 and var index)
        {
            _owners[index] = (owner, value, lasts);
        }
        else
        {
            _owners.Add((owner, value, lasts));
        }
        TellChange();
    }

    public void GiveBack(object owner)
    {
        if (IndexOf(owner) is >= 0 and var index)
        {
            _owners.RemoveAt(index);
            TellChange();
        }
    }

    /// <summary>Takes it from everybody.</summary>
    public void TakeBack()
    {
        if (_owners.Count > 0)
        {
            _owners.Clear();
            TellChange();
        }
    }

    /// <summary>Takes it from those that were destroyed meanwhile, or whose time is over. Every question does that, too.</summary>
    public void ForgetMissing()
    {
        if (_owners.Count > 0 && _owners.RemoveAll(static one => !Alive(one.Owner) || one.Lasts?.Invoke() == false) > 0)
        {
            TellChange();
        }
    }

    protected virtual void TellChange() => changed?.Invoke();

    private int IndexOf(object owner) => _owners.FindIndex(one => ReferenceEquals(one.Owner, owner));
}

/// <summary>The same for what is only held or not.</summary>
/// <param name="changed">Told when it begins or stops to be held.</param>
public sealed class Holds(Action changed = null) : Holds<bool>(changed)
{
    private bool _wasHeld;

    public void Take(object owner) => Take(owner, true);

    /// <inheritdoc cref="Holds{T}.Take"/>
    public void TakeWhile(object owner, Func<bool> lasts) => Take(owner, true, lasts);

    /// <summary>For switches that anybody may turn: they are one owner more.</summary>
    public void Set(object owner, bool isHeld)
    {
        if (isHeld)
        {
            Take(owner);
        }
        else
        {
            GiveBack(owner);
        }
    }

    protected override void TellChange()
    {
        if (_wasHeld != IsHeld)
        {
            _wasHeld = !_wasHeld;
            base.TellChange();
        }
    }
}
