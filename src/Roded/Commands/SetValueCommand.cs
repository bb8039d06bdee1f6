/*
 * Writes a value to a receiver and keeps the value that was there, so that Revert can write it
 * back. The base class fixes the order of reading and writing, while derived classes say how
 * through GetValue and SetValue; SetPrivateValueCommand does it with a getter and a setter handed
 * to it.
 */
using System;

namespace Roded.Commands;

/// <summary>Sets a value of an object, and can restore the old one.</summary>
public abstract class SetValueCommand<TReceiver, TValue> : ICommand
{
    private TValue _nextValue;
    private TValue _previousValue;
    private TReceiver _receiver;

    protected SetValueCommand(TReceiver receiver, TValue value)
    {
        ThrowIfMissing(receiver);
        _nextValue = value;
        _receiver = receiver;
    }

    public virtual void Execute()
    {
        // Read at every run, before the write, so undoing a redo restores what that redo found.
        _previousValue = GetValue(_receiver);
        SetValue(_receiver, _nextValue);
    }

    /// <summary>
    /// Needs an Execute before it, which records the value.
    /// </summary>
    public virtual void Revert() => SetValue(_receiver, _previousValue);

    public virtual void Dispose()
    {
        _nextValue = default;
        _receiver = default;
    }

    protected abstract TValue GetValue(TReceiver receiver);

    protected abstract void SetValue(TReceiver receiver, TValue value);
}

/// <summary>Reaches a value that its owner does not show, through two functions.</summary>
public sealed class SetPrivateValueCommand<TReceiver, TValue> : SetValueCommand<TReceiver, TValue>
{
    private Func<TValue> _getter;
    private Action<TValue> _setter;

    public SetPrivateValueCommand(TReceiver receiver, TValue value, Func<TValue> getter, Action<TValue> setter) : base(receiver, value)
    {
        ArgumentNullException.ThrowIfNull(getter);
        ArgumentNullException.ThrowIfNull(setter);
        _getter = getter;
        _setter = setter;
    }

    public override void Dispose()
    {
        base.Dispose();
        _getter = null;
        _setter = null;
    }

    protected override TValue GetValue(TReceiver receiver)
    {
        // The receiver is checked but not handed on; the getter must know its object itself.
        ThrowIfMissing(receiver);
        return _getter();
    }

    protected override void SetValue(TReceiver receiver, TValue value)
    {
        ThrowIfMissing(receiver);
        _setter(value);
    }
}
