namespace Roded.Commands;

/// <summary>Does commands and remembers them.</summary>
public interface ICommandInvoker
{
    /// <summary>Whether something was taken back that can be done again.</summary>
    bool HasNext { get; }

    bool HasPrevious { get; }

    void Clear();

    void Execute(ICommand command);

    /// <summary>Does again what was taken back last; null when there is nothing.</summary>
    ICommand ExecuteNext();

    /// <summary>Takes back what was done last; null when there is nothing.</summary>
    ICommand RevertPrevious();
}
