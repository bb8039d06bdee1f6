using System;
using System.IO;
using System.Threading;
using System.Threading.Tasks;

namespace Roded.Serialization;

/// <summary>Turns objects into bytes and back while the game goes on.</summary>
public interface IAsyncSerializer
{
    Task<T> ReadObjectAsync<T>(Stream stream, CancellationToken cancellationToken);

    Task<object> ReadObjectAsync(Type type, Stream stream, CancellationToken cancellationToken);

    Task WriteObjectAsync<T>(Stream stream, T graph, CancellationToken cancellationToken);

    Task WriteObjectAsync(Type type, Stream stream, object graph, CancellationToken cancellationToken);
}
