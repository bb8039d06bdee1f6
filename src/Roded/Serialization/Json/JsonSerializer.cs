using System;
using System.IO;
using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace Roded.Serialization.Json;

/// <summary>Writes objects as JSON with their types and identities, so that shared ones come back shared.</summary>
public sealed class JsonSerializer : ISerializer
{
    private static readonly DefaultContractResolver s_defaultContractResolver = new()
    {
        SerializeCompilerGeneratedMembers = true,
        IgnoreSerializableAttribute = false,
    };

    // Deeper values are neither read nor written, as they could use up the stack.
    private const int DeepestNesting = 500;

    private static readonly JsonSerializerSettings s_defaultSettings = new()
    {
        ContractResolver = s_defaultContractResolver,
        Formatting = Formatting.Indented,
        MissingMemberHandling = MissingMemberHandling.Ignore,
        PreserveReferencesHandling = PreserveReferencesHandling.Objects,
        ReferenceLoopHandling = ReferenceLoopHandling.Ignore,
        TypeNameHandling = TypeNameHandling.Objects,
        TypeNameAssemblyFormatHandling = TypeNameAssemblyFormatHandling.Simple,
    };

    private static readonly UTF8Encoding s_encoding = new(encoderShouldEmitUTF8Identifier: false);

    private readonly Newtonsoft.Json.JsonSerializer _serializer;

    public JsonSerializer() : this(s_defaultSettings)
    {
    }

    /// <summary>Settings without a binder of their own only make data.</summary>
    public JsonSerializer(JsonSerializerSettings settings)
    {
        ArgumentNullException.ThrowIfNull(settings);
        _serializer = Newtonsoft.Json.JsonSerializer.Create(settings);
        if (settings.SerializationBinder is null)
        {
            _serializer.SerializationBinder = new AllowedTypes();
            _serializer.Converters.Add(new Guard());
        }
    }

    public T FromBytes<T>(byte[] bytes)
    {
        ArgumentNullException.ThrowIfNull(bytes);
        return ReadObject<T>(new MemoryStream(bytes));
    }

    public object FromBytes(Type type, byte[] bytes)
    {
        ArgumentNullException.ThrowIfNull(type);
        ArgumentNullException.ThrowIfNull(bytes);
        return ReadObject(type, new MemoryStream(bytes));
    }

    public T ReadObject<T>(Stream stream) => ReadObject(typeof(T), stream) is { } result ? (T)result : default;

    public object ReadObject(Type type, Stream stream)
    {
        ArgumentNullException.ThrowIfNull(type);
        ArgumentNullException.ThrowIfNull(stream);
        using var reader = new JsonTextReader(new StreamReader(stream, s_encoding)) { MaxDepth = DeepestNesting };
        try
        {
            return _serializer.Deserialize(reader, type);
        }
        catch (Exception exception) when (exception is not JsonException and (not IOException or FileLoadException or FileNotFoundException))
        {
            // Damaged texts make the library stumble in many ways; callers should have to know one.
            throw new JsonSerializationException(exception.Message, exception);
        }
    }

    public byte[] ToBytes<T>(T graph) => ToBytes(typeof(T), graph);

    public byte[] ToBytes(Type type, object graph)
    {
        ArgumentNullException.ThrowIfNull(type);
        ArgumentNullException.ThrowIfNull(graph);
        var stream = new MemoryStream();
        WriteObject(type, stream, graph);
        return stream.ToArray();
    }

    public void WriteObject<T>(Stream stream, T graph) => WriteObject(typeof(T), stream, graph);

    public void WriteObject(Type type, Stream stream, object graph)
    {
        ArgumentNullException.ThrowIfNull(type);
        ArgumentNullException.ThrowIfNull(stream);
        using var writer = new Writer(new StreamWriter(stream, s_encoding));
        _serializer.Serialize(writer, graph, type);
    }

    // The type that a member was declared with is created without being named. A type itself is kept as its name.
    private sealed class Guard : JsonConverter
    {
        public override bool CanConvert(Type objectType) => !AllowedTypes.Allows(objectType);

        public override object ReadJson(JsonReader reader, Type objectType, object existingValue, Newtonsoft.Json.JsonSerializer serializer) => reader.Value switch
        {
            null when reader.TokenType == JsonToken.Null => null,
            string name when objectType == typeof(Type) => AllowedTypes.Check(Type.GetType(AllowedTypes.Check(name), throwOnError: true)),
            _ => AllowedTypes.Check(objectType),
        };

        public override void WriteJson(JsonWriter writer, object value, Newtonsoft.Json.JsonSerializer serializer)
            => writer.WriteValue(AllowedTypes.Check(AllowedTypes.Check(value as Type ?? value.GetType()).AssemblyQualifiedName));
    }

    private sealed class Writer(TextWriter text) : JsonTextWriter(text)
    {
        public override void WriteStartObject()
        {
            Check();
            base.WriteStartObject();
        }

        public override void WriteStartArray()
        {
            Check();
            base.WriteStartArray();
        }

        private void Check()
        {
            if (Top == DeepestNesting)
            {
                throw new JsonSerializationException($"What is written holds more than {DeepestNesting} things inside each other.");
            }
        }
    }
}
