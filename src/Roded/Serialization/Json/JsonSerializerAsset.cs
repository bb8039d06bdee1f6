namespace Roded.Serialization.Json;

/// <summary>Stands for JSON where content asks for a serializer.</summary>
public sealed class JsonSerializerAsset : SerializerAsset<JsonSerializer>;
