namespace Roded.Configurations.Filtering;

public interface IFilter
{
    void Process(FilterableConfiguration configuration, object data);
}
