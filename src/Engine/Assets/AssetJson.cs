using System.Globalization;
using System.Numerics;
using System.Reflection;
using Engine.Drawing;
using Engine.Objects;
using Newtonsoft.Json;
using Newtonsoft.Json.Converters;
using Newtonsoft.Json.Linq;
using Newtonsoft.Json.Serialization;

namespace Engine.Assets;

/// <summary>For records that prepare themselves before they are written or settle after they were read.</summary>
public interface IAuthored
{
    void BeforeWrite()
    {
    }

    void AfterRead()
    {
    }

    /// <summary>Takes what a file writes as one text in place of the fields; false when the record has no such form.</summary>
    bool TryReadShort(string text) => false;

    /// <summary>Reports what is wrong with the values, as <see cref="DataAsset.Check"/> does for whole assets.</summary>
    /// <param name="field">Where the record stands in its asset.</param>
    void Check(DataReport report, string field)
    {
    }
}

/// <summary>
/// The text form of data assets: authored fields by their names, other assets as "@id", templates by name, classes by the
/// short names of <see cref="TypeTable"/>. Saves and downloads have a form of their own.
/// </summary>
public static class AssetJson
{
    /// <summary>What went wrong in a text and where; reading goes on with the field's default.</summary>
    public delegate void FaultHandler(string path, string reason);

    public static string Write(object value) => JToken.FromObject(value, CreateSerializer(null)).ToString(Formatting.Indented);

    public static T? Read<T>(string json, FaultHandler? onFault = null) => (T?)Read(json, typeof(T), onFault);

    public static object? Read(string json, Type type, FaultHandler? onFault = null) =>
        Parse(json).ToObject(type, CreateSerializer(onFault));

    /// <summary>Overwrites the fields that the text names.</summary>
    public static void Fill(object target, JToken json, FaultHandler? onFault = null)
    {
        using var reader = json.CreateReader();
        CreateSerializer(onFault).Populate(reader, target);
        (target as IAuthored)?.AfterRead();
    }

    public static void Fill(object target, string json, FaultHandler? onFault = null) => Fill(target, Parse(json), onFault);

    /// <summary>Texts that look like dates stay texts.</summary>
    internal static JToken Parse(string json)
    {
        using var reader = new JsonTextReader(new StringReader(json)) { DateParseHandling = DateParseHandling.None };
        return JToken.Load(reader, new JsonLoadSettings { CommentHandling = CommentHandling.Ignore });
    }

    private static JsonSerializer CreateSerializer(FaultHandler? onFault)
    {
        var serializer = new JsonSerializer
        {
            ContractResolver = Contracts.Instance,
            ObjectCreationHandling = ObjectCreationHandling.Replace,
            MissingMemberHandling = MissingMemberHandling.Error,
            DateParseHandling = DateParseHandling.None,
            Culture = CultureInfo.InvariantCulture,
        };
        if (onFault is null)
            return serializer;

        serializer.Error += (_, arguments) =>
        {
            if (arguments.CurrentObject == arguments.ErrorContext.OriginalObject)
                onFault(arguments.ErrorContext.Path, arguments.ErrorContext.Error.Message);

            arguments.ErrorContext.Handled = true;
        };
        return serializer;
    }

    private sealed class Contracts : DefaultContractResolver
    {
        public static readonly Contracts Instance = new();

        private static readonly JsonConverter[] Converters =
        [
            new AssetConverter(), new ReferenceConverter(), new TemplateConverter(), new SpriteConverter(), new ColorConverter(),
            new NumbersConverter(), new StringEnumConverter(), new TextConverter(), new TypedConverter(),
        ];

        protected override JsonContract CreateContract(Type objectType)
        {
            var contract = base.CreateContract(objectType);
            contract.Converter ??= Array.Find(Converters, converter => converter.CanConvert(objectType));
            return contract;
        }

        protected override List<MemberInfo> GetSerializableMembers(Type objectType) => [.. AuthoredFields.Of(objectType)];

        protected override IList<JsonProperty> CreateProperties(Type type, MemberSerialization memberSerialization)
        {
            var properties = new List<JsonProperty>();
            foreach (var field in AuthoredFields.Of(type))
            {
                properties.Add(Create(field, field.Name, isWritten: true));
                foreach (var former in field.GetCustomAttributes<FormerNameAttribute>())
                    properties.Add(Create(field, former.Name, isWritten: false));
            }

            return properties;
        }

        private JsonProperty Create(FieldInfo field, string name, bool isWritten)
        {
            var property = base.CreateProperty(field, MemberSerialization.Fields);
            property.PropertyName = name;
            property.Ignored = false;
            property.Readable = isWritten;
            property.Writable = true;
            property.Converter = null;
            property.ItemConverter = null;
            property.NullValueHandling = NullValueHandling.Include;
            return property;
        }
    }

    /// <summary>"@towers/gatling" names an asset with a file; an object is an asset that only this place has.</summary>
    private sealed class AssetConverter : JsonConverter
    {
        public override bool CanConvert(Type objectType) => typeof(DataAsset).IsAssignableFrom(objectType);

        public override object? ReadJson(JsonReader reader, Type objectType, object? existingValue, JsonSerializer serializer)
        {
            if (reader.TokenType == JsonToken.Null)
                return null;

            if (reader.TokenType == JsonToken.StartObject)
                return ReadTyped(JObject.Load(reader), objectType, serializer);

            if (reader.Value is not string { Length: > 1 } reference || reference[0] != '@')
                throw new JsonSerializationException($"'{reader.Value}' is no reference to an asset; those begin with '@'.");

            var asset = Assets.Find(reference[1..]) ?? throw new JsonSerializationException($"There is no asset '{reference}'.");
            return objectType.IsInstanceOfType(asset)
                ? asset
                : throw new JsonSerializationException($"'{reference}' is a {asset.GetType().Name}, not a {objectType.Name}.");
        }

        public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer)
        {
            if (value is DataAsset { Id.Length: > 0 } asset && writer.Path.Length > 0)
                writer.WriteValue("@" + asset.Id);
            else
                WriteTyped(writer, value, serializer);
        }
    }

    /// <summary>An asset that is loaded later is written like any other.</summary>
    private sealed class ReferenceConverter : JsonConverter
    {
        public override bool CanConvert(Type objectType) =>
            objectType.IsGenericType && objectType.GetGenericTypeDefinition() == typeof(AssetReference<>);

        public override object? ReadJson(JsonReader reader, Type objectType, object? existingValue, JsonSerializer serializer)
        {
            if (reader.Value is not string { Length: > 1 } reference || reference[0] != '@')
                return null;

            if (!Assets.Exists(reference[1..]))
                throw new JsonSerializationException($"There is no asset '{reference}'.");

            return Activator.CreateInstance(objectType, reference[1..]);
        }

        public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer) => writer.WriteValue(value?.ToString());
    }

    private sealed class TemplateConverter : JsonConverter
    {
        public override bool CanConvert(Type objectType) => typeof(ITemplate).IsAssignableFrom(objectType);

        public override object? ReadJson(JsonReader reader, Type objectType, object? existingValue, JsonSerializer serializer)
        {
            if (reader.Value is not string name)
                return null;

            var template = Templates.Find(name) ?? throw new JsonSerializationException($"There is no template '{name}'.");
            return objectType.IsInstanceOfType(template)
                ? template
                : throw new JsonSerializationException($"The template '{name}' makes something else than {objectType} asks for.");
        }

        public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer) =>
            writer.WriteValue((value as ITemplate)?.Name);
    }

    /// <summary>"icons/gem".</summary>
    private sealed class SpriteConverter : JsonConverter<Sprite>
    {
        public override Sprite? ReadJson(
            JsonReader reader, Type objectType, Sprite? existingValue, bool hasExistingValue, JsonSerializer serializer)
        {
            if (reader.Value is not string name)
                return null;

            return Art.Has(name) ? Art.Sprite(name) : throw new JsonSerializationException($"There is no picture '{name}'.");
        }

        public override void WriteJson(JsonWriter writer, Sprite? value, JsonSerializer serializer) => writer.WriteValue(value?.Name);
    }

    private sealed class ColorConverter : JsonConverter<Color>
    {
        public override Color ReadJson(JsonReader reader, Type objectType, Color existingValue, bool hasExistingValue, JsonSerializer serializer) =>
            reader.Value is string text && Color.TryParse(text, out var color)
                ? color
                : throw new JsonSerializationException($"'{reader.Value}' is no colour; write six or eight hexadecimal digits.");

        public override void WriteJson(JsonWriter writer, Color value, JsonSerializer serializer) => writer.WriteValue(value.ToHex());
    }

    /// <summary>Vectors, quaternions and rectangles as lists of numbers.</summary>
    private sealed class NumbersConverter : JsonConverter
    {
        public override bool CanConvert(Type objectType) =>
            objectType == typeof(Vector2) || objectType == typeof(Vector3) || objectType == typeof(Vector4)
            || objectType == typeof(Quaternion) || objectType == typeof(Rect);

        public override object ReadJson(JsonReader reader, Type objectType, object? existingValue, JsonSerializer serializer)
        {
            float[] parts = serializer.Deserialize<float[]>(reader) ?? [];
            int expected = objectType == typeof(Vector2) ? 2 : objectType == typeof(Vector3) ? 3 : 4;
            if (parts.Length != expected)
                throw new JsonSerializationException($"{objectType.Name} needs {expected} numbers, not {parts.Length}.");

            return Activator.CreateInstance(objectType, Array.ConvertAll(parts, part => (object)part))!;
        }

        public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer)
        {
            float[] parts = value switch
            {
                Vector2 vector => [vector.X, vector.Y],
                Vector3 vector => [vector.X, vector.Y, vector.Z],
                Vector4 vector => [vector.X, vector.Y, vector.Z, vector.W],
                Quaternion rotation => [rotation.X, rotation.Y, rotation.Z, rotation.W],
                Rect rect => [rect.X, rect.Y, rect.Width, rect.Height],
                _ => throw new ArgumentException("Not a value of numbers.", nameof(value)),
            };
            serializer.Serialize(writer, parts);
        }
    }

    private sealed class TextConverter : JsonConverter
    {
        public override bool CanConvert(Type objectType) => typeof(IAuthoredText).IsAssignableFrom(objectType);

        public override object? ReadJson(JsonReader reader, Type objectType, object? existingValue, JsonSerializer serializer)
        {
            if (reader.TokenType == JsonToken.Null)
                return null;

            var value = (IAuthoredText)Activator.CreateInstance(objectType)!;
            value.Text = reader.Value as string ?? throw new JsonSerializationException($"A {objectType.Name} is written as a text.");
            return value;
        }

        public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer) =>
            writer.WriteValue((value as IAuthoredText)?.Text);
    }

    /// <summary>Own records and what stands behind an interface: the class is named where the field does not give it.</summary>
    private sealed class TypedConverter : JsonConverter
    {
        public override bool CanConvert(Type objectType) =>
            objectType is { IsPrimitive: false, IsValueType: false, IsArray: false }
            && objectType != typeof(string)
            && !typeof(System.Collections.IEnumerable).IsAssignableFrom(objectType)
            && objectType.Namespace?.StartsWith("System", StringComparison.Ordinal) != true
            && objectType.Namespace?.StartsWith("Newtonsoft", StringComparison.Ordinal) != true;

        public override object? ReadJson(JsonReader reader, Type objectType, object? existingValue, JsonSerializer serializer) => reader.TokenType switch
        {
            JsonToken.Null => null,
            JsonToken.String => ReadShort((string)reader.Value!, objectType),
            _ => ReadTyped(JObject.Load(reader), objectType, serializer),
        };

        public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer) =>
            WriteTyped(writer, value, serializer);

        private static object ReadShort(string text, Type type) =>
            !type.IsAbstract && Activator.CreateInstance(type, nonPublic: true) is IAuthored record && record.TryReadShort(text)
                ? record
                : throw new JsonSerializationException($"A {type.Name} is an object with fields, not the text '{text}'.");
    }

    internal static Type ResolveType(JObject json, Type expected)
    {
        if (json.Property("$type") is not { } named)
            return !expected.IsAbstract ? expected : throw new JsonSerializationException($"\"$type\" must say which {expected.Name} this is.");

        named.Remove();
        return TypeTable.Find((string?)named.Value ?? "", expected)
            ?? throw new JsonSerializationException($"'{named.Value}' names no class that is a {expected.Name}.");
    }

    private static object ReadTyped(JObject json, Type expected, JsonSerializer serializer)
    {
        var type = ResolveType(json, expected);
        object value = Activator.CreateInstance(type, nonPublic: true)!;
        using var reader = json.CreateReader();
        serializer.Populate(reader, value);
        (value as IAuthored)?.AfterRead();
        (value as DataAsset)?.Enable();
        return value;
    }

    private static void WriteTyped(JsonWriter writer, object? value, JsonSerializer serializer)
    {
        if (value is null)
        {
            writer.WriteNull();
            return;
        }

        (value as IAuthored)?.BeforeWrite();
        writer.WriteStartObject();
        writer.WritePropertyName("$type");
        writer.WriteValue(TypeTable.NameOf(value.GetType()));
        foreach (var field in AuthoredFields.Of(value.GetType()))
        {
            writer.WritePropertyName(field.Name);
            serializer.Serialize(writer, field.GetValue(value), field.FieldType);
        }

        writer.WriteEndObject();
    }
}
