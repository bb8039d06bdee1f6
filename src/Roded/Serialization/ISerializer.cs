using System;
using System.IO;

namespace Roded.Serialization;

/// <summary>Turns objects into bytes and back. Streams are closed afterwards.</summary>
public interface ISerializer
{
    T FromBytes<T>(byte[] bytes);

    object FromBytes(Type type, byte[] bytes);

    T ReadObject<T>(Stream stream);

    object ReadObject(Type type, Stream stream);

    byte[] ToBytes<T>(T graph);

    byte[] ToBytes(Type type, object graph);

    void WriteObject<T>(Stream stream, T graph);

    void WriteObject(Type type, Stream stream, object graph);
}
