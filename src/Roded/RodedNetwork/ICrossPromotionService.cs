using Roded.Downloads.Requests;

namespace Roded.RodedNetwork;

public interface ICrossPromotionService
{
    /// <summary>Keeps the pictures and films of the maker's other games. All that show any share it.</summary>
    ContentProvider MediaProvider { get; }

    void Initialize();
}

public sealed class CrossPromotionService : ICrossPromotionService
{
    private ContentProvider _mediaProvider;

    public ContentProvider MediaProvider => _mediaProvider;

    public void Initialize() => _mediaProvider ??= new ContentProvider();
}
