using System.Collections.Generic;

namespace Roded.Advertising.Services;

/// <summary>A service that is there, by its name.</summary>
public sealed class AdService(string serviceName, AdWrapper advertisement, AdStatusListener listener, int priority)
{
    public string ServiceName => serviceName;

    public int Priority => priority;

    public AdWrapper Advertisement => advertisement;

    public AdStatusListener Listener => listener;

    /// <summary>What a service has shown so far.</summary>
    public record struct Info
    {
        // Places where any service has shown something in this run, the latest first: who was there doesn't matter to a child.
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
