// Softens a picture on its way into one of another size; over a sharp one as much as _Amount says.
texture _MainTex black
float _Amount 1
vector _Texel 0 0 0 0
blend Alpha

surface:
vec4 flatColor(vec4 color, vec2 uv, vec2 extra)
{
    vec4 o = _Texel.xyxy * vec4(-1.0, -1.0, 1.0, 1.0);
    vec3 sum = texture(_MainTex, uv).rgb * 4.0 + texture(_MainTex, uv + o.xy).rgb + texture(_MainTex, uv + o.zy).rgb + texture(_MainTex, uv + o.xw).rgb + texture(_MainTex, uv + o.zw).rgb;
    return vec4(sum / 8.0, _Amount);
}
