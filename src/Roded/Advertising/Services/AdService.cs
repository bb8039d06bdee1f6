using System.Collections.Generic;

namespace Roded.Advertising.Services;

/// <summary>A service that is there, by its name.</summary>
public sealed class AdService(string serviceName, AdWrapper advertisement, AdStatusListener listener, int priority)
{
    public string ServiceName => serviceName;

    public int Priority => priority;

    public AdWrapper Advertisement => advertisement;

    public AdStatusListener Listener => listener;

    /// <summary>How often and when a service has shown advertisements.</summary>
    public record struct Info
    {
        // The places where anything was shown in this run, the latest first. The service doesn't matter.
        private static readonly LinkedList<string> s_locationsServed = new([AdStatusListener.DefaultServiceName]);

        public static Info Empty => new() { LocationsServed = s_locationsServed, LastShownLocation = "", ServiceName = "" };

        public LinkedList<string> LocationsServed { get; set; }

        public string LastShownLocation { get; set; }

        /// <summary>In Unix seconds.</summary>
        public double LastShownTime { get; set; }

        public string ServiceName { get; set; }

        internal static void Forget()
        {
            s_locationsServed.Clear();
            s_locationsServed.AddFirst(AdStatusListener.DefaultServiceName);
        }
    }
}
