// Rays that turn about the middle of a disc, for great moments. The picture behind it only gives the size.
color _Color #ffd34d
color _Light #fff0b0
float _Count 9
float _Width 2
cull None

surface:
void surface(inout Surface s)
{
    vec2 at = v_local.xy * 2.0 / _Width;
    float away = length(at);
    if (away > 1.0)
    {
        discard;
    }
    float ray = sin(atan(at.y, at.x) * _Count + u_time * 0.9);
    float soft = 0.06 + 0.02 / max(away, 0.02);
    vec3 rays = mix(_Color.rgb, _Light.rgb, smoothstep(-soft, soft, ray) * 0.55);
    s.color = mix(_Light.rgb * 1.02, rays, smoothstep(0.0, 0.16, away));
    s.alpha = 1.0;
    s.lit = 0.0;
    s.haze = 0.0;
}
