using System;
using System.IO;
using Engine.Objects;

namespace Roded.Serialization;

/// <summary>Lets content choose a serializer.</summary>
public abstract class SerializerAsset<T> : DataAsset, ISerializer where T : ISerializer, new()
{
    private readonly T _serializer = new();

    public TObject FromBytes<TObject>(byte[] bytes) => _serializer.FromBytes<TObject>(Required(bytes, nameof(bytes)));

    public object FromBytes(Type type, byte[] bytes) => _serializer.FromBytes(Required(type, nameof(type)), Required(bytes, nameof(bytes)));

    public TObject ReadObject<TObject>(Stream stream) => _serializer.ReadObject<TObject>(Required(stream, nameof(stream)));

    public object ReadObject(Type type, Stream stream) => _serializer.ReadObject(Required(type, nameof(type)), Required(stream, nameof(stream)));

    public byte[] ToBytes<TObject>(TObject graph)
    {
        Required((object)graph, nameof(graph));
        return _serializer.ToBytes(graph);
    }

    public byte[] ToBytes(Type type, object graph) => _serializer.ToBytes(Required(type, nameof(type)), Required(graph, nameof(graph)));

    public void WriteObject<TObject>(Stream stream, TObject graph) => _serializer.WriteObject(Required(stream, nameof(stream)), graph);

    public void WriteObject(Type type, Stream stream, object graph) => _serializer.WriteObject(type, Required(stream, nameof(stream)), graph);

    private static TArgument Required<TArgument>(TArgument argument, string name) where TArgument : class
    {
        ArgumentNullException.ThrowIfNull(argument, name);
        return argument;
    }
}
