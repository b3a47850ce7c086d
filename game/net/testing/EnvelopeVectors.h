#pragma once

#include <string_view>

/// A request and a reply made without any code of ours, to which both ends of the protocol are held. A body
/// is the vector followed by the output of
///
///     printf %s TEXT | gzip -n | openssl enc -aes-256-cbc -K KEY -iv IV
///
/// Keys, vector and bodies are in hexadecimal digits.
namespace Net::Testing::EnvelopeVectors {

inline constexpr std::string_view kIv = "f0e1d2c3b4a5968778695a4b3c2d1e0f";

inline constexpr std::string_view kRequestKey =
    "000102030405060708090a0b0c0d0e0f101112131415161718191a1b1c1d1e1f";
inline constexpr std::string_view kRequestText =
    R"({"command_name":"user.SetUserName","params":{"name":"ゼン"},"ssid":"s-1",)"
    R"("version":"1.0.0","bundle_version":"","unique_id":"20260101090000000","retry_info":0})";
inline constexpr std::string_view kRequestBody =
    "f0e1d2c3b4a5968778695a4b3c2d1e0f76882c529281ba67b0dd45f325a70319ca2006a5b77958b804a5e573ca224414"
    "db995428d33c623a4958fa6059c6b89fc2d1c2aa1a8ceed8adc2c06e277241ce0b68b7f96a63364f81bf054be9d1f6c0"
    "74840b61a048876c6d696d5afdf65ab888e081ddf5800bc829d0e8cfc63ab33594faba8f83259da7e45fdd11e6dc05fd"
    "74f3a00936a3bd2590acb75ba383043f00142ca5db555c069e14e703d7a9547b";

inline constexpr std::string_view kResponseKey =
    "202122232425262728292a2b2c2d2e2f303132333435363738393a3b3c3d3e3f";
inline constexpr std::string_view kResponseText =
    R"({"timestamp":1767225600,"resultCode":200,"errorMessage":"","result":{"ssid":"s-2","name":"ゼン"}})";
inline constexpr std::string_view kResponseBody =
    "f0e1d2c3b4a5968778695a4b3c2d1e0f6f4671087aeea0d43f877f32c9e95177fba8334f5ea68ca22c0de2db76864ec7"
    "72d66595980376e56663b4c845ffa0988cb9ae6471253ac88d07dff07a86f459bda73664118d9187d7aedb214fb60677"
    "93e1f98536ebe4d71a404197b6876814824ad90b2a3413c0c90b2d53b6e4a2c3";

}  // namespace Net::Testing::EnvelopeVectors
