using System;
using System.Threading;

namespace Roded.Serialization.IO;

/// <summary>Reads one object from a file while the game goes on.</summary>
public interface IObjectFileReadOperation<T>
{
    event Action<IObjectFileReadOperation<T>> Completed;

    T Result { get; }

    void Execute(string path, CancellationToken cancellationToken);
}

/// <summary>Writes one object to a file while the game goes on.</summary>
public interface IObjectFileWriteOperation<T>
{
    event Action<IObjectFileWriteOperation<T>> Completed;

    void Execute(string path, T graph, CancellationToken cancellationToken);
}
