using System;

namespace Roded.Commands;

/// <summary>An action that can be undone.</summary>
public interface ICommand : IDisposable
{
    void Execute();

    void Revert();
}

/// <summary>A command whose effect comes later, such as one that loads something first.</summary>
public interface IAsyncCommand
{
    event Action<IAsyncCommand> Executed;
    event Action<IAsyncCommand> Reverted;
}
