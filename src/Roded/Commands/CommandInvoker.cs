/*
 * Keeps done commands on one stack and reverted ones on another, for undo and redo. RevertPrevious
 * and ExecuteNext move a command from one stack to the other, so the order of doing is kept.
 */
using System;
using System.Collections.Generic;

namespace Roded.Commands;

/// <inheritdoc cref="ICommandInvoker"/>
public sealed class CommandInvoker : ICommandInvoker
{
    private readonly Stack<ICommand> _next = new();
    private readonly Stack<ICommand> _previous = new();

    public bool HasNext => _next.Count > 0;

    public bool HasPrevious => _previous.Count > 0;

    /// <summary>Disposes all it holds.</summary>
    public void Clear()
    {
        foreach (var commands in new[] { _next, _previous })
        {
            while (commands.TryPop(out var command))
            {
                command.Dispose();
            }
        }
    }

    public void Execute(ICommand command)
    {
        ArgumentNullException.ThrowIfNull(command);
        command.Execute();
        // Pushed after it ran, so a command that throws is not remembered.
        _previous.Push(command);
        // What was reverted followed from a state that the new command has changed.
        _next.Clear();
    }

    public ICommand ExecuteNext()
    {
        if (_next.TryPop(out var command))
        {
            command.Execute();
            _previous.Push(command);
        }
        return command;
    }

    public ICommand RevertPrevious()
    {
        if (_previous.TryPop(out var command))
        {
            command.Revert();
            _next.Push(command);
        }
        return command;
    }
}
