// From a smaller picture, softly, onto a larger one that keeps what it has.
float _Intensity 1
vector _Texel 0 0 0 0
blend Add

surface:
vec4 flatColor(vec4 color, vec2 uv, vec2 extra)
{
    vec4 o = _Texel.xyxy * vec4(-0.5, -0.5, 0.5, 0.5);
    vec3 sum = texture(u_texture, uv + o.xy).rgb + texture(u_texture, uv + o.zy).rgb + texture(u_texture, uv + o.xw).rgb + texture(u_texture, uv + o.zw).rgb;
    return vec4(sum * 0.25 * _Intensity, 1.0);
}
