// Softens a picture on its way into one of another size; over a sharp one as much as _Amount says.
// What lies outside of _Area, from its lower left to its upper right corner, is left alone and shines into nothing.
texture _MainTex black
float _Amount 1
vector _Texel 0 0 0 0
vector _Area 0 0 1 1
blend Alpha

surface:
vec3 at(vec2 uv)
{
    return texture(_MainTex, clamp(uv, _Area.xy + _Texel.xy, _Area.zw - _Texel.xy)).rgb;
}

vec4 flatColor(vec4 color, vec2 uv, vec2 extra)
{
    vec4 o = _Texel.xyxy * vec4(-1.0, -1.0, 1.0, 1.0);
    vec3 sum = at(uv) * 4.0 + at(uv + o.xy) + at(uv + o.zy) + at(uv + o.xw) + at(uv + o.zw);
    return vec4(sum / 8.0, uv == clamp(uv, _Area.xy, _Area.zw) ? _Amount : 0.0);
}
