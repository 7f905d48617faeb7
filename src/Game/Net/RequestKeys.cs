/*
 * Looks up each key in Deployment.Current at every access and keeps no copy, so sealing and
 * opening follow whichever deployment is current at that moment.
 */
namespace Nerith.Networking;

/// <summary>The secrets that game and server share.</summary>
public static class RequestKeys
{
    public static byte[] ApiBodyKey => Deployment.Current.ApiBodyKey;
    public static byte[] ApiHeaderHuidKey => Deployment.Current.ApiHeaderHuidKey;
    public static byte[] ApiHeaderOrvexKey => Deployment.Current.ApiHeaderOrvexKey;
    public static byte[] ApiHeaderReqKey => Deployment.Current.ApiHeaderReqKey;
    public static byte[] LocalMasterKey => Deployment.Current.LocalMasterKey;
    public static byte[] LocalMasterIv => Deployment.Current.LocalMasterIv;
}
