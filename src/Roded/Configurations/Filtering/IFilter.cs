namespace Roded.Configurations.Filtering;

/// <summary>Changes a configuration for some players. The data is what its document says under the filter's name.</summary>
public interface IFilter
{
    void Process(FilterableConfiguration configuration, object data);
}
