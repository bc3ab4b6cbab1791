using Newtonsoft.Json;

namespace Tesk.Serialization;

/// <summary>A text names a class that the game does not know or that no text may create.</summary>
public sealed class JsonSerializationBinderException(string message) : JsonSerializationException(message);
