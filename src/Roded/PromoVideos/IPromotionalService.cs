namespace Roded.PromoVideos;

public interface IPromotionalService
{
    /// <summary>The film that is shown, or will be; null for none.</summary>
    PromotionalContent Content { get; set; }

    void Initialize();
}
