using Newtonsoft.Json;

namespace Tesk.Saving;

/// <summary>Global configuration that adds a converter to the serializer of all saves.</summary>
public interface IConverterProvider
{
    JsonConverter GetConverter();
}
